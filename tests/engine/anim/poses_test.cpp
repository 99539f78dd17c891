// Plays complete figures and compares their poses with poses.json, which an independent implementation of the
// same rules has computed.
#include <gtest/gtest.h>

#include "engine/anim/state_machine.h"
#include "engine/assets/folders.h"

namespace quill {

// Sets the named animator parameters. The name "play" starts a state instead.
void ApplyInputs(StateMachine& machine, const Json& inputs) {
  for (const auto& [name, value] : inputs.items()) {
    if (name != "play") {
      const int parameter = machine.file.FindParameter(name);
      ASSERT_GE(parameter, 0) << name;
      machine.parameters[parameter] = value.is_boolean() ? value.get<bool>() : value.get<double>();
      continue;
    }
    const auto path = value[0].get<std::string>();
    const auto dot = path.find('.');
    for (std::size_t i = 0; i < machine.file.layers.size(); ++i)
      if (machine.file.layers[i].name == path.substr(0, dot))
        machine.Play(static_cast<int>(i), machine.file.layers[i].FindState(path.substr(dot + 1)), value[1]);
  }
}

TEST(Poses, FiguresMatchTheReferencePoses) {
  StateMachine::pick = [](int) { return 0; };
  const auto cases = ReadJsonFile(AssetsFolder().parent_path() / "tests/engine/anim/poses.json");
  ASSERT_TRUE(cases);
  for (const Json& each : *cases) {
    const auto name = each["file"].get<std::string>();
    SCOPED_TRACE(name);
    const FigureFile* file = FigureFile::Load(name);
    ASSERT_NE(file, nullptr);
    StateMachine machine(*file);
    std::vector<Swing> swings(file->rig.parts.size());
    std::vector<Vec2> grips;
    for (const RigPart& part : file->rig.parts) grips.push_back(part.grip);
    std::vector<PartPose> parts;
    std::vector<PartTransform> places;
    std::size_t next = 0;
    for (int frame = 0; next < each["moments"].size(); ++frame) {
      for (const Json& deed : each["does"])
        if (deed[0] == frame) ApplyInputs(machine, deed[1]);
      machine.Advance(1 / 60.0);
      GroupPoseByPart(*file, machine.pose, parts);
      file->rig.ComputeTransforms(parts, 1 / 60.0, swings, grips, places);
      const Json& moment = each["moments"][next];
      if (moment["frame"] != frame) continue;
      ++next;
      for (const auto& [part, place] : moment["places"].items()) {
        const int number = file->rig.FindPart(part);
        ASSERT_GE(number, 0) << part;
        EXPECT_NEAR(places[number].at.x, place[0], 0.02) << part << " in frame " << frame;
        EXPECT_NEAR(places[number].at.y, place[1], 0.02) << part << " in frame " << frame;
        EXPECT_NEAR(SignedAngle(places[number].angle - place[2].get<double>()), 0, 0.02)
            << part << " in frame " << frame;
      }
      for (const auto& [part, art] : moment["art"].items()) {
        const int number = file->rig.FindPart(part);
        if (number < 0) continue;  // clips of the rig also move parts that this figure lacks
        EXPECT_EQ(file->spriteNames.at(parts[number].art), art.get<std::string>())
            << part << " in frame " << frame;
      }
      std::vector<std::string> calls;
      for (const ClipCall* call : machine.calls) calls.push_back(call->method);
      EXPECT_EQ(calls, moment["calls"].get<std::vector<std::string>>()) << "in frame " << frame;
      if (testing::Test::HasFailure()) return;
    }
  }
}

}  // namespace quill
