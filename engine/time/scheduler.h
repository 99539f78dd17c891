// Everything that goes on over several frames (delayed calls, routines, tweens) stands in one list,
// in the order in which it was started.
#pragma once

#include <cstdint>
#include <memory>

#include "engine/object/ref.h"

namespace quill {

enum class Phase { Frame, AfterPhysicsStep, EndOfFrame };

class Scheduled : public Handled {
 public:
  ~Scheduled() override = default;
  // Called in every phase; false once it is over.
  virtual bool Advance(Phase phase) = 0;
};

namespace Scheduler {

void Add(std::unique_ptr<Scheduled> scheduled);
void Run(Phase phase);
std::int64_t RunNumber();  // tells whether something began during the run that goes on
void Reset();
int Count();

}  // namespace Scheduler

}  // namespace quill
