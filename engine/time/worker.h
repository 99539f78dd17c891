// Work that would hold up the game, done beside it:
//
//   const auto answer = co_await Worker::Run([host] { return Web::AskByDatagram(host, …); });
#pragma once

#include <exception>
#include <type_traits>

#include "engine/time/chore.h"
#include "engine/time/completion.h"
#include "engine/time/main_thread.h"

namespace quill::Worker {

// Set by the driver: work is waited for, so that a run repeats exactly.
inline bool isWaitedFor = false;

// What the work throws, whoever awaits it gets. It must not touch what the game may change meanwhile.
template <class Function>
auto Run(Function work) {
  using Result = std::invoke_result_t<Function>;
  Completion<Result> result;
  const auto answer = [work = std::move(work), result] {
    try {
      MainThread::Queue([result, value = work()]() mutable { result.Complete(std::move(value)); });
    } catch (const std::exception& error) {
      MainThread::Queue([result, why = std::string(error.what())]() mutable { result.Fail(why); });
    }
  };
  Chore::Once(answer, isWaitedFor);
  return result;
}

}  // namespace quill::Worker
