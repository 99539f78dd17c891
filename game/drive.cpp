// `drive SCRIPT` plays the game without a window, controlled by a script.
#include <unistd.h>

#include <iostream>

#include "game/devtools/play_script.h"

using quill::PlayScript;

namespace {

// Replaces the process when a script restarts the game. As on a phone, only saved data survives.
[[noreturn]] void StartAgain(const std::string& script, const std::vector<std::string>& resume) {
  std::vector<const char*> words{"drive", script.c_str(), "--resume"};
  for (const std::string& word : resume) words.push_back(word.c_str());
  words.push_back(nullptr);
  execv("/proc/self/exe", const_cast<char**>(words.data()));
  std::perror("drive");
  std::exit(1);
}

}  // namespace

int main(int count, char** words) {
  const std::vector<std::string> arguments(words + 1, words + count);
  if (arguments.empty() || arguments[0] == "--help" || arguments[0] == "-h") {
    std::cout << PlayScript::HelpText();
    return arguments.empty() ? 2 : 0;
  }
  std::vector<std::string> resume, again;
  if (arguments.size() > 1 && arguments[1] == "--resume") {
    resume.assign(arguments.begin() + 2, arguments.end());
  } else if (arguments.size() > 1) {
    std::cerr << "Usage: drive SCRIPT. drive --help lists the commands.\n";
    return 2;
  }

  const int result = PlayScript(arguments[0]).Run(resume, again);
  if (!again.empty()) StartAgain(arguments[0], again);
  return result;
}
