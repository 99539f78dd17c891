#include "engine/anim/figure_file.h"

#include <cmath>

#include "engine/anim/figure_reader.h"
#include "engine/data/log.h"

namespace quill {

namespace {

std::map<std::string, std::unique_ptr<FigureFile>>& LoadedFigureFiles() {
  static std::map<std::string, std::unique_ptr<FigureFile>> files;
  return files;
}

}  // namespace

FigureFile::FigureFile(std::string name, const Json& text) : name(std::move(name)), rig(text["parts"]) {
  ReadClips(text["clips"], *this);
  if (text.contains("animator")) ReadAnimator(text["animator"], *this);
}

const Clip* FigureFile::FindClip(std::string_view clip) const {
  const auto found = clips.find(clip);
  return found == clips.end() ? nullptr : found->second.get();
}

int FigureFile::FindParameter(std::string_view parameter) const {
  for (std::size_t i = 0; i < parameters.size(); ++i)
    if (parameters[i].name == parameter) return static_cast<int>(i);
  return -1;
}

const FigureFile* FigureFile::Load(const std::string& name) {
  const auto [entry, isNew] = LoadedFigureFiles().try_emplace(name);
  if (isNew) {
    try {
      if (const auto text = ReadFigureText(name)) entry->second = std::make_unique<FigureFile>(name, *text);
    } catch (const std::exception& error) {
      Log::Error("rigs/{}: {}", name, error.what());
    }
  }
  return entry->second.get();
}

void GroupPoseByPart(const FigureFile& file, const FigurePose& pose, std::vector<PartPose>& parts) {
  parts.assign(file.rig.parts.size(), {});
  for (std::size_t i = 0; i < pose.size(); ++i) {
    const double value = pose[i];
    if (std::isnan(value)) continue;
    PartPose& part = parts[file.channels[i].part];
    switch (file.channels[i].property) {
      case Property::Angle:
        part.angle = value;
        break;
      case Property::X:
        part.x = value;
        break;
      case Property::Y:
        part.y = value;
        break;
      case Property::Size:
        part.size = value;
        break;
      case Property::Tall:
        part.tall = value;
        break;
      case Property::Hold:
        part.hold = value;
        break;
      case Property::Art:
        part.art = static_cast<int>(value);
        break;
      case Property::Order:
        part.order = static_cast<int>(value);
        break;
    }
  }
}

}  // namespace quill
