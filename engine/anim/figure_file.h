// A figure's file, read once and shared by all who look like it: rig, clips and animator. See the tables'
// own description in assets/rigs/README.md.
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
  // assets/rigs/NAME.json; nothing, after one line in the log, when it is missing or broken.
  static const FigureFile* Load(const std::string& name);

  FigureFile(std::string name, const Json& text);

  const Clip* FindClip(std::string_view clip) const;
  int FindParameter(std::string_view parameter) const;

  std::string name;
  Rig rig;
  Channels channels;
  std::vector<std::string> arts;  // sprite names that tracks give
  std::map<std::string, std::unique_ptr<Clip>, std::less<>> clips;
  std::vector<Parameter> parameters;
  std::vector<AnimatorLayer> layers;
};

// Sorts a pose's numbers by part.
void ReadPose(const FigureFile& file, const FigurePose& pose, std::vector<PartPose>& parts);

}  // namespace quill
