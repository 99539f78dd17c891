// Runs each test in a process of its own, as many at a time as there are cores, so that no test can influence
// another. A single test runs in this process, where a debugger can follow it.
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <map>
#include <string>
#include <thread>
#include <vector>

namespace {

class Runs {
 public:
  void Begin(const std::string& test) {
    if (running.size() >= std::max(1u, std::thread::hardware_concurrency())) AwaitOne();
    std::FILE* output = std::tmpfile();
    std::fflush(nullptr);
    const pid_t process = fork();
    if (process == 0) {
      dup2(fileno(output), STDOUT_FILENO);
      dup2(fileno(output), STDERR_FILENO);
      GTEST_FLAG_SET(filter, test);
      std::exit(RUN_ALL_TESTS());
    }
    running[process] = {test, output};
  }

  // Waits for all tests. Their output is only printed if they fail.
  const std::vector<std::string>& Failed() {
    while (!running.empty()) AwaitOne();
    return failed;
  }

 private:
  struct Run {
    std::string test;
    std::FILE* output;
  };

  void AwaitOne() {
    int status = 1;
    const Run run = running.extract(wait(&status)).mapped();
    if (status != 0) {
      failed.push_back(run.test);
      std::rewind(run.output);
      for (int each = std::fgetc(run.output); each != EOF; each = std::fgetc(run.output)) std::putchar(each);
    }
    std::fclose(run.output);
  }

  std::map<pid_t, Run> running;
  std::vector<std::string> failed;
};

// Returns the tests that the flags select. With a repeat count of 0, the framework applies the filter without
// running any test.
std::vector<std::string> ChosenTests() {
  GTEST_FLAG_SET(repeat, 0);
  static_cast<void>(RUN_ALL_TESTS());
  GTEST_FLAG_SET(repeat, 1);
  std::vector<std::string> chosen;
  const testing::UnitTest& all = *testing::UnitTest::GetInstance();
  for (int i = 0; i < all.total_test_suite_count(); ++i) {
    const testing::TestSuite& suite = *all.GetTestSuite(i);
    for (int k = 0; k < suite.total_test_count(); ++k)
      if (const testing::TestInfo& test = *suite.GetTestInfo(k); test.should_run())
        chosen.push_back(std::string(suite.name()) + '.' + test.name());
  }
  return chosen;
}

}  // namespace

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  if (GTEST_FLAG_GET(list_tests)) return RUN_ALL_TESTS();
  const std::vector<std::string> tests = ChosenTests();
  if (tests.size() <= 1) return RUN_ALL_TESTS();
  Runs runs;
  for (const std::string& each : tests) runs.Begin(each);
  for (const std::string& each : runs.Failed()) std::printf("FAILED: %s\n", each.c_str());
  std::printf("%zu tests, %zu failed\n", tests.size(), runs.Failed().size());
  return runs.Failed().empty() ? 0 : 1;
}
