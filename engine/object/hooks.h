// Bit flags for the hooks that a component type overrides. Only those are called.
#pragma once

#include <type_traits>

namespace quill {

enum class Hook : unsigned {
  Create = 1 << 0,
  Enable = 1 << 1,
  Start = 1 << 2,
  PhysicsStep = 1 << 3,
  Frame = 1 << 4,
  LateFrame = 1 << 5,
  Disable = 1 << 6,
  Destroy = 1 << 7,
  Contact = 1 << 8,
  ContactStay = 1 << 9,
  ContactExit = 1 << 10,
  Trigger = 1 << 11,
  TriggerStay = 1 << 12,
  TriggerExit = 1 << 13,
  ParticleHit = 1 << 14,
  Focus = 1 << 15,
  Pause = 1 << 16,
  Quit = 1 << 17,
  ParentChanged = 1 << 18,
  LayerChanged = 1 << 19,
  Draw = 1 << 20,  // not a method: set for types that declare `using Draws = void`, as renderers do
};

// A hook counts as overridden when &T::OnX has another type than &Component::OnX.
template <class T, class Plain>
unsigned HooksOf() {
  unsigned hooks = 0;
#define QUILL_HOOK(hook, method)                                                 \
  if constexpr (!std::is_same_v<decltype(&T::method), decltype(&Plain::method)>) \
    hooks |= static_cast<unsigned>(Hook::hook);
  QUILL_HOOK(Create, OnCreate)
  QUILL_HOOK(Enable, OnEnable)
  QUILL_HOOK(Start, OnStart)
  QUILL_HOOK(PhysicsStep, OnPhysicsStep)
  QUILL_HOOK(Frame, OnFrame)
  QUILL_HOOK(LateFrame, OnLateFrame)
  QUILL_HOOK(Disable, OnDisable)
  QUILL_HOOK(Destroy, OnDestroy)
  QUILL_HOOK(Contact, OnContact)
  QUILL_HOOK(ContactStay, OnContactStay)
  QUILL_HOOK(ContactExit, OnContactExit)
  QUILL_HOOK(Trigger, OnTrigger)
  QUILL_HOOK(TriggerStay, OnTriggerStay)
  QUILL_HOOK(TriggerExit, OnTriggerExit)
  QUILL_HOOK(ParticleHit, OnParticleHit)
  QUILL_HOOK(Focus, OnFocus)
  QUILL_HOOK(Pause, OnPause)
  QUILL_HOOK(Quit, OnQuit)
  QUILL_HOOK(ParentChanged, OnParentChanged)
  QUILL_HOOK(LayerChanged, OnLayerChanged)
#undef QUILL_HOOK
  if constexpr (requires { typename T::Draws; }) hooks |= static_cast<unsigned>(Hook::Draw);
  return hooks;
}

}  // namespace quill
