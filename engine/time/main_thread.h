// Runs code on the main thread, for results that arrive on other threads. Queued calls run at the start of
// the next frame, in the order they were added.
#pragma once

#include <functional>

namespace quill::MainThread {

void Queue(std::function<void()> call);
void Run(std::function<void()> call);  // immediately if already on the main thread, else queued
void RunQueued();                      // once a frame; an exception ends only the call that throws it
void Reset();

}  // namespace quill::MainThread
