#include "engine/device/web.h"

#include <cstring>

#include "engine/device/device.h"
#include "engine/device/web_transport.h"

namespace quill::Web {

namespace {

std::vector<Request> sent;

void Send(Request request, Done done) {
  sent.push_back(request);
  const Json answers = Device::SettingsOf("web").value("answers", Json::object());
  const bool hasHost = request.address.starts_with("http://") || request.address.starts_with("https://");
  if (answers.contains(request.address) || !hasHost) {
    std::optional<std::string> text;
    if (answers.contains(request.address)) text = answers.at(request.address).get<std::string>();
    return Device::DeliverAnswer("web", [text, done = std::move(done)] { done(text); });
  }
  SendRequest(std::move(request), std::move(done));
}

std::string UrlEncoded(const std::string& text) {
  std::string encoded;
  for (const char c : text) {
    if (std::isalnum(static_cast<unsigned char>(c)) || (c && std::strchr("-_.~", c)))
      encoded += c;
    else
      encoded += fmt::format("%{:02X}", static_cast<unsigned char>(c));
  }
  return encoded;
}

}  // namespace

void Get(const std::string& address, Done done) { Send({address, ""}, std::move(done)); }

void Post(const std::string& address, const Form& form, Done done) {
  std::string body;
  for (const auto& [key, value] : form)
    body += (body.empty() ? "" : "&") + UrlEncoded(key) + "=" + UrlEncoded(value);
  Send({address, std::move(body)}, std::move(done));
}

const std::vector<Request>& SentRequests() { return sent; }
void Reset() { sent.clear(); }

}  // namespace quill::Web
