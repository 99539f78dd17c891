// Requests to servers. An address without a host is asked nowhere: it fails at once, and the request stands
// in Sent(), as do all others. "web" in device.json may hold answers:
//   { "answers": { "https://a.b/c": "text" } }
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace quill::Web {

using Form = std::vector<std::pair<std::string, std::string>>;
// The answer's text; nothing when there was no answer or an error status. Comes on the main thread.
using Done = std::function<void(std::optional<std::string> text)>;

void Get(const std::string& address, Done done);
void Post(const std::string& address, const Form& form, Done done);

struct Request {
  std::string address;
  std::string body;  // url-encoded; empty for Get
};
const std::vector<Request>& Sent();  // in this run
void Reset();

// One datagram to a server and its answer, for the network's clock. Waits: call it on a thread of its own.
std::optional<std::string> AskByDatagram(const std::string& host, int port, const std::string& bytes,
                                         int timeoutMilliseconds);

}  // namespace quill::Web
