#include "engine/anim/animator.h"

#include <algorithm>
#include <set>

#include "engine/anim/figure.h"
#include "engine/anim/state_behaviour.h"
#include "engine/anim/state_machine.h"
#include "engine/data/log.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(Animator);

namespace {

std::vector<Animator*>& EnabledAnimators() {
  static std::vector<Animator*> playing;
  return playing;
}

void WarnOnce(std::string message) {
  static std::set<std::string> told;
  if (told.insert(message).second) Log::Warning("{}", message);
}

std::string_view GroupOf(std::string_view state) {
  const auto dot = state.rfind('.');
  return dot == std::string_view::npos ? std::string_view() : state.substr(0, dot);
}

// True if `word` is the pose itself or a numbered variant of it: "alert2" is a variant of "alert".
bool IsVariantOfPose(std::string_view word, std::string_view pose) {
  return word.starts_with(pose) &&
         word.find_first_not_of("0123456789", pose.size()) == std::string_view::npos;
}

std::string_view ShortName(std::string_view state) { return state.substr(state.rfind('.') + 1); }

}  // namespace

std::vector<std::string> FindAnimationErrors(const SceneObject& object) {
  std::vector<std::string> missing;
  for (const Component* waiting : object.GetAllInChildren<Component>(true)) {
    const auto animators = waiting->Object().GetAllInChildren<Animator>(true);
    if (animators.empty()) continue;
    const TypeInfo& type = waiting->TypeOfThis();
    for (const MethodInfo& method : type.methods)
      if (method.calledByClips &&
          std::ranges::none_of(animators, [&](const Animator* each) { return each->Calls(method.name); }))
        missing.push_back(fmt::format("no clip calls {}.{}", type.name, method.name));
    for (const PoseInfo& pose : type.poses)
      if (!pose.mayBeMissing &&
          std::ranges::none_of(animators, [&](const Animator* each) { return each->HasPose(pose.name); }))
        missing.push_back(fmt::format("no pose \"{}\" for {}", pose.name, type.name));
  }
  return missing;
}

void FieldTraits<StateName>::Read(const Json& value, StateName& field, ReadContext& context) {
  field.assign(value.get<std::string>());
  context.Defer([&field](ReadContext& later) {
    const Animator* animator = later.object->Get<Animator>();
    if (!field.empty() && (!animator || !animator->HasState(field)))
      later.Fail(fmt::format("the figure has no state \"{}\"", field));
  });
}

void StateBehaviour::Describe(Type<StateBehaviour>& type) { type.AddFields<&StateBehaviour::state>(); }

void Animator::Describe(Type<Animator>& type) {
  type.AddFields<&Animator::file, &Animator::speed, &Animator::rootMotion>();
}

Animator::Animator() = default;
Animator::~Animator() {
  if (listIndex >= 0) EnabledAnimators()[listIndex] = nullptr;
}

const FigureFile* Animator::File() const {
  const Figure* body = Get<Figure>();
  const std::string& name = file.empty() && body ? body->rig : file;
  return name.empty() ? nullptr : FigureFile::Load(name);
}

bool Animator::Calls(std::string_view method) const {
  const FigureFile* read = File();
  return read && std::ranges::any_of(read->clips, [&](const auto& clip) {
           const auto& calls = clip.second->calls;
           return std::ranges::any_of(calls, [&](const ClipCall& call) {
             return std::string_view(call.method).substr(0, call.method.find(' ')) == method;
           });
         });
}

void Animator::OnCreate() {
  figure = Get<Figure>();
  Reset();
}

void Animator::Reset() {
  const FigureFile* found = File();
  machine = found ? std::make_unique<StateMachine>(*found) : nullptr;
  if (!machine) return;
  machine->ComputePose();
  Show(0);
}

void Animator::OnEnable() {
  listIndex = static_cast<int>(EnabledAnimators().size());
  EnabledAnimators().push_back(this);
}

void Animator::OnDisable() {
  if (listIndex >= 0) EnabledAnimators()[listIndex] = nullptr;
  listIndex = -1;
}

void Animator::AdvanceAll() {
  auto& playing = EnabledAnimators();
  std::size_t kept = 0;
  for (std::size_t i = 0; i < playing.size(); ++i) {  // the methods called may add and remove animators
    Animator* each = playing[i];
    if (!each) continue;
    const double seconds = Time::Delta() * each->speed;
    if (seconds != 0) each->Advance(seconds);
    if (!playing[i]) continue;
    std::swap(playing[i], playing[kept]);
    each->listIndex = static_cast<int>(kept++);
  }
  playing.resize(kept);
}

void Animator::Advance(double seconds) {
  if (!machine) return;
  machine->Advance(seconds);
  // Figures out of sight are only posed on request, or when a clip calls methods that may depend on the pose.
  const bool isPoseNeeded = seconds == 0 || !machine->calls.empty();
  if (!figure || rootMotion || figure->IsNearCameraView() || isPoseNeeded) Show(seconds);
  NotifyBehaviours();
  CallClipMethods();
}

void Animator::FinishFade(int layer) {
  if (!machine) return;
  StateMachine::Layer& fading = machine->layers[layer];
  if (fading.sinceChange >= fading.fade) return;
  fading.fade = 0;
  machine->ComputePose();
  Show(0);
}

void Animator::Show(double seconds) {
  if (figure) figure->Show(*machine, std::abs(seconds), rootMotion);
}

void Animator::NotifyBehaviours() {
  if (machine->changes.empty()) return;
  const auto changes = std::move(machine->changes);
  machine->changes.clear();
  const auto behaviours = Object().GetAll<StateBehaviour>();
  if (behaviours.empty()) return;
  for (const StateMachine::Change& change : changes) {
    const auto& states = machine->file.layers[change.layer].states;
    const std::string_view from = change.from < 0 ? std::string_view() : states[change.from].name;
    const std::string_view to = states[change.to].name;
    for (StateBehaviour* each : behaviours) {
      const auto concerns = [each](std::string_view name) {
        return !name.empty() && (each->state.empty() || each->state == name);
      };
      const bool changesGroup = GroupOf(from) != GroupOf(to);
      if (concerns(from)) each->OnStateExit(*this);
      if (changesGroup && concerns(GroupOf(from))) each->OnGroupExit(*this);
      if (changesGroup && concerns(GroupOf(to))) each->OnGroupEnter(*this);
      if (concerns(to)) each->OnStateEnter(*this);
    }
  }
}

// Runs after posing, because methods may depend on the pose: a shot starts at the muzzle.
void Animator::CallClipMethods() {
  const auto calls = std::move(machine->calls);
  machine->calls.clear();
  for (const ClipCall* call : calls) {
    const auto space = std::min(call->method.find(' '), call->method.size());
    const std::string_view method = std::string_view(call->method).substr(0, space);
    const Json argument = space < call->method.size() ? Json(call->method.substr(space + 1)) : Json();
    bool taken = false;
    for (SceneObject* each = &Object(); each && !taken; each = each->Parent()) {
      const std::vector<Component*> components = each->Components();
      for (Component* component : components)
        if (!component->IsDestroyed()) taken |= CallMethod(*component, method, argument);
    }
    if (IsDestroyed() || !machine) return;
  }
}

int Animator::ParameterIndex(std::string_view name) const {
  const int found = machine ? machine->file.FindParameter(name) : -1;
  if (found < 0)
    WarnOnce(fmt::format("{}: no parameter \"{}\"", machine ? machine->file.name : Object().name, name));
  return found;
}

void Animator::Set(std::string_view name, double value) {
  if (const int found = ParameterIndex(name); found >= 0) machine->parameters[found] = value;
}

double Animator::Value(std::string_view name) const {
  const int found = ParameterIndex(name);
  return found >= 0 ? machine->parameters[found] : 0;
}

void Animator::SetInteger(std::string_view name, int value) { Set(name, value); }
void Animator::SetFloat(std::string_view name, double value) { Set(name, value); }
void Animator::SetBool(std::string_view name, bool value) { Set(name, value); }
void Animator::SetTrigger(std::string_view name) { Set(name, 1); }
void Animator::ResetTrigger(std::string_view name) { Set(name, 0); }
int Animator::GetInteger(std::string_view name) const { return static_cast<int>(Value(name)); }
double Animator::GetFloat(std::string_view name) const { return Value(name); }
bool Animator::GetBool(std::string_view name) const { return Value(name) != 0; }

void Animator::SetPose(std::string_view pose) {
  const int state = ParameterIndex("state");
  if (state < 0) return;
  const auto& words = machine->file.parameters[state].words;
  std::vector<int> fitting;
  for (std::size_t i = 0; i < words.size(); ++i)
    if (IsVariantOfPose(words[i], pose)) fitting.push_back(static_cast<int>(i));
  if (fitting.empty())
    WarnOnce(fmt::format("{}: no pose \"{}\"", machine->file.name, pose));
  else
    machine->parameters[state] = fitting.size() == 1 ? fitting[0] : RandomValue(fitting);
}

std::string_view Animator::PoseName() const {
  const int state = ParameterIndex("state");
  return state < 0 ? std::string_view() : machine->file.parameters[state].words[GetInteger("state")];
}

bool Animator::InPose(std::string_view pose) const { return IsVariantOfPose(PoseName(), pose); }

bool Animator::HasPose(std::string_view pose) const {
  const FigureFile* read = File();
  const int state = read ? read->FindParameter("state") : -1;
  return state >= 0 && std::ranges::any_of(read->parameters[state].words, [&](const std::string& word) {
           return IsVariantOfPose(word, pose);
         });
}

bool Animator::HasState(std::string_view state) const {
  const FigureFile* read = File();
  return read && std::ranges::any_of(read->layers, [&](const AnimatorLayer& layer) {
           return std::ranges::any_of(layer.states, [&](const AnimatorState& each) {
             return each.name == state || GroupOf(each.name) == state;
           });
         });
}

void Animator::Play(std::string_view state, double from, int layer) {
  if (!machine) return;
  const auto& layers = machine->file.layers;
  std::string_view name = state;
  for (std::size_t i = 0; i < layers.size(); ++i) {
    const std::string& prefix = layers[i].name;
    if (!state.starts_with(prefix) || state.substr(prefix.size(), 1) != ".") continue;
    layer = static_cast<int>(i);
    name = state.substr(prefix.size() + 1);
  }
  const int found = layer < static_cast<int>(layers.size()) ? layers[layer].FindState(name) : -1;
  if (found < 0)
    WarnOnce(fmt::format("{}: no state \"{}\"", machine->file.name, state));
  else
    machine->Play(layer, found, from);
}

std::string_view Animator::StateName(int layer) const {
  if (!machine) return {};
  return machine->file.layers.at(layer).states[machine->layers[layer].state].name;
}

bool Animator::IsInState(std::string_view state, int layer) const {
  const std::string_view now = StateName(layer);
  return now == state || ShortName(now) == state;
}

std::string_view Animator::ClipName(int layer) const {
  const Clip* clip = machine ? machine->layers.at(layer).clip : nullptr;
  return clip ? std::string_view(clip->name) : std::string_view();
}

double Animator::ClipLength(int layer) const { return machine ? machine->ClipLength(layer) : 0; }

double Animator::NormalizedTime(int layer) const {
  const double length = ClipLength(layer);
  if (length <= 0) return 0;
  return machine->layers[layer].loops + machine->layers[layer].time / length;
}

}  // namespace quill
