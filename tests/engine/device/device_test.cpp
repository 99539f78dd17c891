#include "engine/device/device.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/device/ad_platform.h"
#include "engine/device/consent.h"
#include "engine/device/game_services.h"
#include "engine/device/preferences.h"
#include "engine/device/remote_config.h"
#include "engine/device/store.h"
#include "engine/device/web.h"
#include "engine/frame.h"
#include "engine/time/main_thread.h"
#include "engine/time/scheduler.h"
#include "tests/engine/test_folder.h"

namespace quill {
namespace {

class DeviceTest : public testing::Test {
 protected:
  void SetUp() override { Device::Open(Json::object(), folder); }
  void TearDown() override {
    Store::Reset();
    AdPlatform::Reset();
    GameServices::Reset();
    Consent::Reset();
    Preferences::Reset();
    Scheduler::Reset();
    Device::Open(Json::object(), {});
  }
  static void Play(double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.1) RunFrame(0.1);
  }
  const TestFolder folder;
};

TEST_F(DeviceTest, SimulatedServicesAnswerAtOnceUnlessADelayOrAnotherThreadIsConfigured) {
  const auto here = std::this_thread::get_id();
  auto from = std::thread::id();
  const auto answer = [&] { from = std::this_thread::get_id(); };
  Device::DeliverAnswer("store", answer);
  EXPECT_EQ(from, here);
  Device::ReplaceSettings("store", {{"after", 1}, {"thread", true}});
  from = {};
  Device::DeliverAnswer("store", answer);
  Play(0.8);
  EXPECT_EQ(from, std::thread::id());
  Play(0.4);
  EXPECT_NE(from, std::thread::id());
  EXPECT_NE(from, here);
}

struct Shopper : StoreListener {
  std::vector<std::string> heard;
  void OnInitialized() override { heard.push_back("open"); }
  void OnInitializeFailed(const std::string&) override { heard.push_back("closed"); }
  bool ProcessPurchase(const StoreProduct& product) override {
    const bool deferred = Store::IsDeferred(product.id);
    heard.push_back((deferred ? "waits " : "got ") + product.id);
    return !deferred;
  }
  void OnPurchaseFailed(const StoreProduct& product, const std::string&) override {
    heard.push_back("failed " + product.id);
  }
};

TEST_F(DeviceTest, StoreKeepsReceiptsAndUnfinishedPurchasesAcrossRestarts) {
  const std::vector<StoreProduct> catalogue = {
      {.id = "pack", .kind = StoreKind::NonConsumable, .price = 4.99}, {.id = "gems", .price = 0.99}};
  Shopper first;
  Store::Start(catalogue, first);
  Store::Purchase("pack");
  Store::Purchase("pack");
  Store::Purchase("gems");
  Device::ReplaceSettings("store", {{"deferredFor", 100}});
  Store::Purchase("gems");
  EXPECT_EQ(first.heard,
            (std::vector<std::string>{"open", "got pack", "failed pack", "got gems", "waits gems"}));
  EXPECT_EQ(Store::Find("pack")->priceText, "$4.99");

  Store::Reset();  // the game ends before the gems are paid for
  Device::ReplaceSettings("store", Json::object());
  Shopper second;
  Store::Start(catalogue, second);
  EXPECT_EQ(second.heard, (std::vector<std::string>{"open", "got gems"}));
  EXPECT_FALSE(Store::Find("pack")->receipt.empty());
  EXPECT_TRUE(Store::Find("gems")->receipt.empty());

  Device::ReplaceSettings("store", {{"start", "fails"}});
  Shopper third;
  Store::Reset();
  Store::Start(catalogue, third);
  EXPECT_EQ(third.heard, (std::vector<std::string>{"closed"}));
}

TEST_F(DeviceTest, PurchasesWaitForThePlayersConfirmation) {
  Shopper shopper;
  Store::Start({{.id = "gems", .price = 0.99}}, shopper);
  std::function<void(bool)> answer;
  Store::SetConfirmationDialog([&](std::function<void(bool)> answered) { answer = std::move(answered); });
  Store::Purchase("gems");
  EXPECT_EQ(shopper.heard, (std::vector<std::string>{"open"}));
  answer(false);
  Store::Purchase("gems");
  answer(true);
  EXPECT_EQ(shopper.heard, (std::vector<std::string>{"open", "failed gems", "got gems"}));
}

TEST_F(DeviceTest, AdsReportLoadingDisplayRewardAndFailures) {
  std::string heard;
  AdPlatform::Listen(AdFormat::Rewarded, {.loaded = [&](auto&) { heard += "loaded "; },
                                          .loadFailed = [&](auto&) { heard += "none "; },
                                          .displayed = [&](auto&) { heard += "shown "; },
                                          .displayFailed = [&](auto&) { heard += "broken "; },
                                          .hidden = [&](auto&) { heard += "gone "; },
                                          .rewardReceived = [&](auto&) { heard += "reward "; }});
  Device::ReplaceSettings("ads", {{"lasts", 1}});
  AdPlatform::Load(AdFormat::Rewarded, "unit");
  AdPlatform::Show(AdFormat::Rewarded, "unit");
  Play(0.5);
  EXPECT_TRUE(AdPlatform::IsShowing(AdFormat::Rewarded));
  Play(1);
  Device::ReplaceSettings("ads", {{"Rewarded", {{"watch", "fails"}}}});
  AdPlatform::Load(AdFormat::Rewarded, "unit");
  AdPlatform::Show(AdFormat::Rewarded, "unit");
  Device::ReplaceSettings("ads", {{"load", "fails"}});
  AdPlatform::Load(AdFormat::Rewarded, "unit");
  AdPlatform::Show(AdFormat::Rewarded, "unit");
  EXPECT_EQ(heard, "loaded shown reward gone loaded shown gone none broken ");
}

TEST_F(DeviceTest, CloudSavesNeedASignIn) {
  std::optional<GameServices::Slot> read;
  const auto keep = [&](std::optional<GameServices::Slot> slot) { read = slot; };
  GameServices::SignIn(true, [](bool success) { EXPECT_FALSE(success); });
  GameServices::ReadSlot("save", keep);
  EXPECT_FALSE(read);
  Device::ReplaceSettings("account", {{"signIn", "works"}});
  GameServices::SignIn(true, [](bool success) { EXPECT_TRUE(success); });
  GameServices::WriteSlot("save", {"text", "today", 60}, [](bool success) { EXPECT_TRUE(success); });
  GameServices::Reset();
  GameServices::SignIn(false, [](bool) {});
  GameServices::ReadSlot("save", keep);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->bytes + read->description, "texttoday");
  EXPECT_EQ(read->playedSeconds, 60);
}

TEST_F(DeviceTest, ConsentFormIsAvailableWhereRequired) {
  Consent::Update([](auto error) { EXPECT_FALSE(error); });
  EXPECT_EQ(Consent::Status(), ConsentStatus::NotRequired);
  Device::ReplaceSettings("consent", {{"status", "Required"}});
  Consent::Update([](auto) {});
  EXPECT_TRUE(Consent::IsFormAvailable());
  Consent::LoadForm([](auto form, auto) { form->Show([](auto) {}); });
  EXPECT_EQ(Consent::Status(), ConsentStatus::Obtained);
  Consent::Reset();  // as after a restart
  Consent::Update([](auto) {});
  EXPECT_EQ(Consent::Status(), ConsentStatus::Obtained);
}

TEST_F(DeviceTest, RequestsWithoutAServerAddressAreOnlyRecorded) {
  Device::ReplaceSettings("web", {{"answers", {{"https://rate/EUR", "2"}}}});
  std::string answers;
  const auto done = [&](std::optional<std::string> text) { answers += text.value_or("-"); };
  Web::Get("https://rate/EUR", done);
  Web::Post("QuillfireRow.php", {{"User ID", "1&2"}, {"Land", "\xc3\xa4"}}, done);
  EXPECT_EQ(answers, "2-");
  EXPECT_EQ(Web::SentRequests().back().body, "User%20ID=1%262&Land=%C3%A4");
}

// Opens a socket on this machine. Returns the socket and its port.
std::pair<int, int> Listen(int kind) {
  const int server = socket(AF_INET, kind, 0);
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  EXPECT_EQ(bind(server, reinterpret_cast<sockaddr*>(&address), size), 0);
  getsockname(server, reinterpret_cast<sockaddr*>(&address), &size);
  return {server, ntohs(address.sin_port)};
}

TEST_F(DeviceTest, HttpErrorsCountAsNoAnswer) {
  const auto [server, port] = Listen(SOCK_STREAM);
  const timeval patience{.tv_sec = 10, .tv_usec = 0};
  setsockopt(server, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  listen(server, 1);
  std::string answers;
  for (const std::string status : {"200 OK", "404 Not Found", "500 Internal Server Error"}) {
    bool isAnswered = false;
    Web::Get(fmt::format("http://127.0.0.1:{}/", port), [&](const std::optional<std::string>& text) {
      answers += text.value_or("-");
      isAnswered = true;
    });
    const int caller = accept(server, nullptr, nullptr);
    char request[1000];
    EXPECT_GT(recv(caller, request, sizeof request, 0), 0);
    const std::string reply = "HTTP/1.1 " + status + "\r\nContent-Length: 4\r\nConnection: close\r\n\r\nnoon";
    send(caller, reply.data(), reply.size(), 0);
    close(caller);
    for (int i = 0; i < 5000 && !isAnswered; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      RunFrame(0.001);
    }
  }
  close(server);
  EXPECT_EQ(answers, "noon--");
}

TEST_F(DeviceTest, DatagramRequestsReturnAnAnswerOrTimeOut) {
  const auto [server, port] = Listen(SOCK_DGRAM);
  std::thread clock([server = server] {
    char request[64];
    sockaddr_in from{};
    socklen_t fromSize = sizeof from;
    recvfrom(server, request, sizeof request, 0, reinterpret_cast<sockaddr*>(&from), &fromSize);
    sendto(server, "noon", 4, 0, reinterpret_cast<sockaddr*>(&from), fromSize);
  });
  EXPECT_EQ(Web::SendDatagram("127.0.0.1", port, "time?", 2000), "noon");
  clock.join();
  EXPECT_FALSE(Web::SendDatagram("127.0.0.1", port, "time?", 20));
  EXPECT_FALSE(Web::SendDatagram("no.such.host.invalid", 123, "time?", 20));
  close(server);
}

TEST(MainThreadTest, QueuedCallsRunInOrderDespiteErrors) {
  std::string ran;
  std::thread([&] {
    MainThread::Queue([&] { ran += 'a'; });
    MainThread::Queue([] { throw std::runtime_error("broken"); });
    MainThread::Queue([&] { MainThread::Queue([&] { ran += 'c'; }), ran += 'b'; });
  }).join();
  RunFrame(0.1);
  EXPECT_EQ(ran, "ab");
  RunFrame(0.1);
  EXPECT_EQ(ran, "abc");
}

}  // namespace
}  // namespace quill
