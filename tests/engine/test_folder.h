// A temporary folder that is deleted when the object is destroyed.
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
