// Tries out several continuations of the running game in parallel, each in a forked process.
#pragma once

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstddef>
#include <cstdio>
#include <new>
#include <stdexcept>
#include <type_traits>
#include <vector>

namespace quill {

// Calls task(0) to task(count - 1), each in a forked copy of this process, with at most `atOnce` running in
// parallel. If a copy crashes, its result keeps the default value.
template <class Result, class Task>
std::vector<Result> InForks(std::size_t count, std::size_t atOnce, Task task) {
  static_assert(std::is_trivially_copyable_v<Result>);
  if (count == 0) return {};
  std::fflush(stdout);  // otherwise every copy prints the buffered output again
  const std::size_t bytes = count * sizeof(Result);
  void* shared = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  if (shared == MAP_FAILED) throw std::bad_alloc();
  auto* results = new (shared) Result[count];
  std::size_t running = 0;
  for (std::size_t next = 0; next < count || running > 0;) {
    if (next == count || running == atOnce) {
      wait(nullptr);
      --running;
      continue;
    }
    const pid_t copy = fork();
    if (copy < 0) throw std::runtime_error("the game cannot fork");
    if (copy == 0) {
      results[next] = task(next);
      _exit(0);
    }
    ++next;
    ++running;
  }
  const std::vector<Result> found(results, results + count);
  munmap(shared, bytes);
  return found;
}

}  // namespace quill
