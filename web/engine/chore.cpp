// On a web page, background work runs on the browser's timer, between frames.
#include "engine/time/chore.h"

#include <emscripten/eventloop.h>

namespace quill {

class Chore::Runner {
 public:
  explicit Runner(Piece piece) : piece(std::move(piece)) { SetTimer(0); }
  ~Runner() { emscripten_clear_timeout(timer); }

 private:
  void SetTimer(double seconds) {
    timer =
        emscripten_set_timeout([](void* self) { static_cast<Runner*>(self)->Run(); }, seconds * 1000, this);
  }

  void Run() {
    if (const auto pause = piece()) SetTimer(*pause);
  }

  Piece piece;
  long timer = 0;
};

Chore::Chore(Piece piece) : runner(std::make_shared<Runner>(std::move(piece))) {}

void Chore::Once(std::function<void()> work, bool wait) {
  if (wait) return work();
  const auto run = [](void* given) {
    const std::unique_ptr<std::function<void()>> work(static_cast<std::function<void()>*>(given));
    (*work)();
  };
  emscripten_set_timeout(run, 0, new std::function<void()>(std::move(work)));
}

}  // namespace quill
