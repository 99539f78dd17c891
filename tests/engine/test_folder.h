// A new folder for a test, gone with it.
#pragma once

#include <cstdlib>
#include <filesystem>

namespace quill {

struct TestFolder : std::filesystem::path {
  TestFolder() {
    char name[] = "/tmp/quillfire-test-XXXXXX";
    assign(mkdtemp(name));
  }
  ~TestFolder() { std::filesystem::remove_all(*this); }
  TestFolder(const TestFolder&) = delete;
  TestFolder& operator=(const TestFolder&) = delete;
};

}  // namespace quill
