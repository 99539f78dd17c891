// Records analytics events. Nothing is sent: the events are only kept in memory and written to the log.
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

void Send(std::string name, std::vector<Parameter> parameters = {});  // thread-safe
void SetCollecting(bool on);

std::vector<Record> Records();  // since the game started
void Reset();

}  // namespace quill::Analytics
