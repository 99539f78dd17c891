#include "engine/device/web_transport.h"

#include <curl/curl.h>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <memory>

#include "engine/time/background_task.h"
#include "engine/time/main_thread.h"

namespace quill::Web {

namespace {

constexpr long longestRequestSeconds = 30;
constexpr std::size_t longestAnswer = 4 << 20;

std::size_t Collect(char* bytes, std::size_t, std::size_t count, void* text) {
  std::string& answer = *static_cast<std::string*>(text);
  if (answer.size() + count > longestAnswer) return 0;  // makes curl abort the request
  answer.append(bytes, count);
  return count;
}

std::optional<std::string> Wait(const Request& request) {
  const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
  if (!curl) return std::nullopt;
  std::string answer;
  curl_easy_setopt(curl.get(), CURLOPT_URL, request.address.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT, longestRequestSeconds);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Collect);
  curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &answer);
  if (!request.body.empty()) curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDS, request.body.c_str());
  return curl_easy_perform(curl.get()) == CURLE_OK ? std::optional(answer) : std::nullopt;
}

}  // namespace

void SendRequest(Request request, Done done) {
  BackgroundTask::Run([request = std::move(request), done = std::move(done)] {
    MainThread::Queue([text = Wait(request), done] { done(text); });
  });
}

std::optional<std::string> SendDatagram(const std::string& host, int port, const std::string& bytes,
                                        int timeoutMilliseconds) {
  addrinfo hints{};
  hints.ai_socktype = SOCK_DGRAM;
  addrinfo* found = nullptr;
  if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found) != 0) return std::nullopt;
  const std::unique_ptr<addrinfo, void (*)(addrinfo*)> address(found, freeaddrinfo);

  const int handle = socket(address->ai_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
  if (handle < 0) return std::nullopt;
  std::optional<std::string> answer;
  pollfd ready{handle, POLLIN, 0};
  char buffer[1500];
  if (connect(handle, address->ai_addr, address->ai_addrlen) == 0 &&
      send(handle, bytes.data(), bytes.size(), 0) == static_cast<ssize_t>(bytes.size()) &&
      poll(&ready, 1, timeoutMilliseconds) == 1) {
    const ssize_t count = recv(handle, buffer, sizeof buffer, 0);
    if (count >= 0) answer.emplace(buffer, static_cast<std::size_t>(count));
  }
  close(handle);
  return answer;
}

}  // namespace quill::Web
