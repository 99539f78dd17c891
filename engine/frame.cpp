#include "engine/frame.h"

#include <chrono>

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

namespace {

using Clock = std::chrono::steady_clock;
Clock::duration lastFrame{};

}  // namespace

double LastFrameMilliseconds() { return std::chrono::duration<double, std::milli>(lastFrame).count(); }

void RunFrame(double realSeconds) {
  const Clock::time_point start = Clock::now();
  Time::BeginFrame(realSeconds);
  MainThread::RunQueued();
  Scenes::Update();
  Input::BeginFrame();
  Interface::HandleTouches();
  World::RunStartHooks();
  while (Time::BeginPhysicsStep()) {
    World::RunStartHooks();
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
  const Clock::time_point beforeDrawing = Clock::now();
  DrawFrame();
  const Clock::time_point afterDrawing = Clock::now();
  Scheduler::Run(Phase::EndOfFrame);
  lastFrame = (beforeDrawing - start) + (Clock::now() - afterDrawing);
}

}  // namespace quill
