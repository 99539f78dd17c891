// Sends HTTP requests through the browser.
#include "engine/device/web_transport.h"

#include <emscripten/emscripten.h>

#include <memory>

namespace quill::Web {

void SendRequest(Request request, Done done) {
  const auto answered = [](unsigned, void* to, void* bytes, unsigned length) {
    const std::unique_ptr<Done> done(static_cast<Done*>(to));
    (*done)(std::string(static_cast<const char*>(bytes), length));
  };
  const auto failed = [](unsigned, void* to, int, const char*) {
    const std::unique_ptr<Done> done(static_cast<Done*>(to));
    (*done)(std::nullopt);
  };
  emscripten_async_wget2_data(request.address.c_str(), request.body.empty() ? "GET" : "POST",
                              request.body.c_str(), new Done(std::move(done)), true, answered, failed,
                              nullptr);
}

// Web pages can't send datagrams.
std::optional<std::string> SendDatagram(const std::string&, int, const std::string&, int) { return {}; }

}  // namespace quill::Web
