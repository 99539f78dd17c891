// The rig, clips and animator from a figure's file. It is read once and shared by all figures that use it.
// assets/rigs/README.md describes the format.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/anim/animator_table.h"
#include "engine/anim/clip.h"
#include "engine/anim/rig.h"

namespace quill {

class FigureFile {
 public:
  // Reads assets/rigs/**/NAME.json. Returns null when the file is missing or broken, which is logged once.
  static const FigureFile* Load(const std::string& name);

  FigureFile(std::string name, const Json& text);

  const Clip* FindClip(std::string_view clip) const;
  int FindParameter(std::string_view parameter) const;

  std::string name;
  Rig rig;
  Channels channels;
  std::vector<std::string> spriteNames;  // names of the sprites that tracks use
  std::map<std::string, std::unique_ptr<Clip>, std::less<>> clips;
  std::vector<Parameter> parameters;
  std::vector<AnimatorLayer> layers;
};

void GroupPoseByPart(const FigureFile& file, const FigurePose& pose, std::vector<PartPose>& parts);

}  // namespace quill
