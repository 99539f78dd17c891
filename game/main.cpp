// The game in its window.
#include "game/core/session.h"

int main() {
  quill::Session::Open({quill::Session::PlayersFolder(), false});
  quill::Session::Close();
}
