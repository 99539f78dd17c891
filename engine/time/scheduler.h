// Runs everything that spans several frames (delayed calls, routines, tweens), in the order it was added.
#pragma once

#include <cstdint>
#include <memory>

#include "engine/object/ref.h"

namespace quill {

enum class Phase { Frame, AfterPhysicsStep, EndOfFrame };

class Scheduled : public RefTarget {
 public:
  ~Scheduled() override = default;
  // Called in every phase.
  virtual bool Advance(Phase phase) = 0;  // returns false once finished
};

namespace Scheduler {

void Add(std::unique_ptr<Scheduled> scheduled);
void Run(Phase phase);
std::int64_t RunNumber();  // identifies the current Run(), to recognize work that was added during it
void Reset();
int Count();

}  // namespace Scheduler

}  // namespace quill
