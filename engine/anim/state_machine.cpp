#include "engine/anim/state_machine.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"

namespace quill {

namespace {

constexpr double fadeBetweenDraws = 0.12;

int PickRandomly(int count) { return count > 1 ? Random::Range(0, count) : 0; }

// The two clips that a parameter's value lies between.
struct Mixture {
  const Clip *from, *to;
  double share;  // weight of `to`, 0 to 1
};

Mixture MixtureAt(const std::vector<AnimatorState::Blend>& clips, double value) {
  if (clips.size() == 1) return {clips[0].clip, clips[0].clip, 1};
  std::size_t next = 1;
  while (next + 1 < clips.size() && clips[next].at <= value) ++next;
  const AnimatorState::Blend &from = clips[next - 1], &to = clips[next];
  return {from.clip, to.clip, std::clamp((value - from.at) / (to.at - from.at), 0.0, 1.0)};
}

}  // namespace

int (*StateMachine::pick)(int count) = PickRandomly;

StateMachine::StateMachine(const FigureFile& file) : file(file) {
  for (const Parameter& each : file.parameters) parameters.push_back(each.initial);
  pose.assign(file.channels.size(), unset);
  layers.resize(file.layers.size());
  for (std::size_t i = 0; i < layers.size(); ++i) {
    layers[i].last = layers[i].old = pose;
    Play(static_cast<int>(i), file.layers[i].start, 0);
    layers[i].fade = 0;
  }
  changes.clear();
}

double StateMachine::ClipLength(int layer) const {
  return layers[layer].clip ? layers[layer].clip->length : 0;
}

const Clip* StateMachine::DominantClip(const AnimatorState& state) const {
  if (state.blend.empty()) return nullptr;
  const Mixture mixture = MixtureAt(state.blend, parameters[state.blendParameter]);
  return mixture.share < 0.5 ? mixture.from : mixture.to;
}

void StateMachine::Play(int number, int to, double from) {
  Layer& layer = layers[number];
  const AnimatorState& state = file.layers[number].states[to];
  changes.push_back({number, layer.state, to});
  layer.old = layer.last;
  layer.state = to;
  layer.sinceChange = 0;
  layer.fade = state.fade;
  layer.clip =
      state.clips.empty() ? DominantClip(state) : state.clips[pick(static_cast<int>(state.clips.size()))];
  layer.loops = 0;
  layer.time = from * ClipLength(number);
  layer.fresh = true;
}

void StateMachine::Advance(double seconds) {
  for (int i = 0; i < static_cast<int>(layers.size()); ++i) {
    ChangeStateByRules(i);
    AdvanceTime(i, seconds);
    PoseLayer(i);
  }
  CombineLayers();
  for (const int trigger : std::exchange(taken, {})) parameters[trigger] = 0;
}

void StateMachine::ComputePose() {
  for (int i = 0; i < static_cast<int>(layers.size()); ++i) PoseLayer(i);
  CombineLayers();
}

void StateMachine::ChangeStateByRules(int number) {
  const Layer& layer = layers[number];
  const AnimatorState& state = file.layers[number].states[layer.state];
  if (state.keep == AnimatorState::Keep::Always) return;
  if (state.keep == AnimatorState::Keep::ToEnd && layer.clip &&
      (layer.clip->loops || layer.time < layer.clip->length))
    return;
  for (const Rule& rule : state.hasRules ? state.rules : file.layers[number].rules) {
    if (!rule.when.Holds(parameters)) continue;
    for (const Condition::Word& word : rule.when.words)
      if (file.parameters[word.parameter].kind == ParameterKind::Trigger) taken.push_back(word.parameter);
    if (rule.state != layer.state) Play(number, rule.state, 0);
    return;
  }
}

void StateMachine::AdvanceTime(int number, double seconds) {
  Layer& layer = layers[number];
  const AnimatorState& state = file.layers[number].states[layer.state];
  if (!state.blend.empty()) layer.clip = DominantClip(state);
  const double length = ClipLength(number);
  const double before = layer.time;
  if (state.playheadParameter >= 0)
    layer.time = parameters[state.playheadParameter] * length;
  else if (!layer.fresh)
    layer.time += seconds * (state.speedParameter >= 0 ? parameters[state.speedParameter] : state.speed);
  const bool forwards = layer.time >= before;
  layer.sinceChange += std::abs(seconds);
  const bool fresh = std::exchange(layer.fresh, false);
  if (!layer.clip) return;

  CollectClipCalls(*layer.clip, before, layer.time, fresh);
  if (length <= 0) return;
  if (state.clips.size() > 1 && layer.time >= length) {
    layer.clip = state.clips[pick(static_cast<int>(state.clips.size()))];
    layer.time -= length;
    ++layer.loops;
    layer.old = layer.last;
    layer.sinceChange = 0;
    layer.fade = fadeBetweenDraws;
  } else if (layer.clip->loops && (layer.time >= length || layer.time < 0)) {
    const double passed = std::floor(layer.time / length);
    layer.time -= passed * length;
    layer.loops += static_cast<int>(passed);
  } else {
    return;
  }
  // Also collect the calls between the loop point and the new position.
  CollectClipCalls(*layer.clip, forwards ? 0 : length, layer.time, forwards);
}

// Collects the calls from `before` (exclusive, unless `includesBefore`) to `after` (inclusive).
void StateMachine::CollectClipCalls(const Clip& clip, double before, double after, bool includesBefore) {
  for (const ClipCall& call : clip.calls) {
    const bool passed = after >= before ? (call.time > before || (includesBefore && call.time >= before)) &&
                                              call.time <= after
                                        : call.time < before && call.time >= after;
    if (passed) calls.push_back(&call);
  }
}

void StateMachine::PoseLayer(int number) {
  Layer& layer = layers[number];
  const AnimatorState& state = file.layers[number].states[layer.state];
  FigurePose& now = layer.last;
  std::fill(now.begin(), now.end(), unset);
  if (!state.blend.empty()) {
    const Mixture mixture = MixtureAt(state.blend, parameters[state.blendParameter]);
    mixture.to->Apply(layer.time, now, file.channels);
    if (mixture.share < 1) {
      FigurePose from(now.size(), unset);
      mixture.from->Apply(layer.time, from, file.channels);
      Mix(file.channels, from, now, mixture.share);
    }
  } else if (layer.clip) {
    layer.clip->Apply(layer.time, now, file.channels);
  }
  if (layer.sinceChange < layer.fade) Mix(file.channels, layer.old, now, layer.sinceChange / layer.fade);
}

void StateMachine::CombineLayers() {
  std::fill(pose.begin(), pose.end(), unset);
  for (std::size_t i = 0; i < layers.size(); ++i) {
    const FigurePose& layer = layers[i].last;
    const bool adds = file.layers[i].adds;
    for (std::size_t c = 0; c < pose.size(); ++c) {
      if (std::isnan(layer[c])) continue;
      const Channel& channel = file.channels[c];
      if (!adds || channel.property == Property::Art || std::isnan(pose[c]))
        pose[c] = layer[c];
      else if (channel.Neutral() == 1)
        pose[c] *= layer[c];
      else
        pose[c] += layer[c];
    }
  }
}

}  // namespace quill
