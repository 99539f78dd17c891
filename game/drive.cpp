// drive SCRIPT: the game without a window, played by a script.
#include <unistd.h>

#include <iostream>

#include "game/devtools/play_script.h"

using quill::PlayScript;

namespace {

// A restarted game gets a process of its own, as on a phone: nothing but the stored data goes on.
[[noreturn]] void StartAgain(const std::string& script, const PlayScript::Resume& resume) {
  const std::string line = std::to_string(resume.line), ticks = std::to_string(resume.localTicks);
  execl("/proc/self/exe", "drive", script.c_str(), "--resume", line.c_str(), resume.dataFolder.c_str(),
        resume.size.c_str(), ticks.c_str(), nullptr);
  std::perror("drive");
  std::exit(1);
}

}  // namespace

int main(int count, char** words) {
  const std::vector<std::string> arguments(words + 1, words + count);
  if (arguments.empty() || arguments[0] == "--help" || arguments[0] == "-h") {
    std::cout << PlayScript::Help();
    return arguments.empty() ? 2 : 0;
  }
  PlayScript::Resume from;
  if (arguments.size() == 6 && arguments[1] == "--resume")
    from = {std::stoul(arguments[2]), arguments[3], arguments[4], std::stoll(arguments[5])};
  else if (arguments.size() > 1) {
    std::cerr << "drive plays one script; see drive --help\n";
    return 2;
  }

  PlayScript script(arguments[0]);
  std::optional<PlayScript::Resume> again;
  const int result = script.Run(from, again);
  if (again) StartAgain(arguments[0], *again);
  return result;
}
