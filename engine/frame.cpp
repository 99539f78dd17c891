#include "engine/frame.h"

#include "engine/anim/animator.h"
#include "engine/assets/scenes.h"
#include "engine/input/input.h"
#include "engine/object/world.h"
#include "engine/physics/physics.h"
#include "engine/render/frame_drawer.h"
#include "engine/time/clock.h"
#include "engine/time/main_thread.h"
#include "engine/time/scheduler.h"
#include "engine/ui/interface.h"

namespace quill {

void RunFrame(double realSeconds) {
  Time::BeginFrame(realSeconds);
  MainThread::RunQueued();
  Scenes::Update();
  Input::BeginFrame();
  Interface::HandleTouches();
  World::RunStarts();
  while (Time::BeginPhysicsStep()) {
    World::RunStarts();
    World::RunHook(Hook::PhysicsStep, &Component::OnPhysicsStep);
    Physics::Step();
    Scheduler::Run(Phase::AfterPhysicsStep);
  }
  Time::EndPhysicsSteps();
  World::RunHook(Hook::Frame, &Component::OnFrame);
  Scheduler::Run(Phase::Frame);
  Animator::AdvanceAll();
  World::RunHook(Hook::LateFrame, &Component::OnLateFrame);
  World::DestroyPending();
  DrawFrame();
  Scheduler::Run(Phase::EndOfFrame);
}

}  // namespace quill
