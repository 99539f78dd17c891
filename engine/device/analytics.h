// Counts what players do. Nothing leaves the device: the stand-in keeps the events and writes them to the
// log.
#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

namespace quill::Analytics {

struct Parameter {
  std::string name;
  std::variant<std::int64_t, double, std::string> value;
};

struct Record {
  std::string name;
  std::vector<Parameter> parameters;
};

void Send(std::string name, std::vector<Parameter> parameters = {});  // from any thread
void SetCollecting(bool on);

std::vector<Record> Records();  // of this run
void Reset();

}  // namespace quill::Analytics
