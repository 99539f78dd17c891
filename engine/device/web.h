// HTTP requests. An address without a host isn't sent and fails at once. `SentRequests` lists all requests,
// including those. "web" in device.json may define answers:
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
// `text` is the response body, or nullopt after an error or without a response. Called on the main thread.
using Done = std::function<void(std::optional<std::string> text)>;

void Get(const std::string& address, Done done);
void Post(const std::string& address, const Form& form, Done done);

struct Request {
  std::string address;
  std::string body;  // URL-encoded; empty for GET
};
const std::vector<Request>& SentRequests();  // since the game started
void Reset();

// Sends one UDP datagram and returns the reply; used for the network time. Blocks: don't call it on the main
// thread.
std::optional<std::string> SendDatagram(const std::string& host, int port, const std::string& bytes,
                                        int timeoutMilliseconds);

}  // namespace quill::Web
