// Runs slow work in the background, so that a coroutine can await the result:
//
//   const auto answer = co_await Worker::Run([host] { return Web::SendDatagram(host, …); });
#pragma once

#include <exception>
#include <type_traits>

#include "engine/time/background_task.h"
#include "engine/time/completion.h"
#include "engine/time/main_thread.h"

namespace quill::Worker {

// If true, Run() blocks until the work is done. Automated test runs set this, so that they are reproducible.
inline bool isSynchronous = false;

// An exception is rethrown where the result is awaited. The work must not access data that the game may
// modify concurrently.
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
  BackgroundTask::Run(answer, isSynchronous);
  return result;
}

}  // namespace quill::Worker
