// Answers from outside may arrive on any thread; the game lives on one. What is queued here runs there, at
// the start of the next frame, in the order in which it came.
#pragma once

#include <functional>

namespace quill::MainThread {

void Queue(std::function<void()> call);
void Run(std::function<void()> call);  // at once when this is the main thread already
void RunQueued();                      // once a frame; an error ends one call, not the others
void Reset();

}  // namespace quill::MainThread
