// Takes a picture of a scene or template without playing the game: look Gallery out.png [2400x1080] [de_DE]
#include <iostream>

#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/render/texture.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

namespace {

// Interface animations need time to finish; physical objects would fall out of the picture.
constexpr int framesOfInterface = 90, framesOfWorld = 3;

// Opens a scene. A template is put on a canvas if it belongs to the interface, else in front of a camera.
bool Show(const std::string& name) {
  if (Scenes::Has(name)) {
    Scenes::Load(name);
    return true;
  }
  const Template* shown = Assets::Template(name);
  if (!shown) return false;
  SceneObject* canvas = nullptr;
  if (shown->Prototype().Get<UiFrame>()) {
    canvas = Assets::Instantiate("ScreenCanvas"_template);
  } else {
    Camera& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.size = 6;
    camera.Object().SetPosition({0, 3});
    camera.background = Color::FromHex("#cbf0f6");
  }
  SceneObject& made = Instantiate(*shown, {.parent = canvas});
  made.SetActive(true);
  if (PopUp* popup = made.Get<PopUp>())
    popup->PopUp::OpenPopup();  // a derived OpenPopup() may need a running game
  return true;
}

}  // namespace

}  // namespace quill

int main(int count, char** words) {
  using namespace quill;
  if (count < 3) {
    std::cerr << "Renders a scene or template: look SCENE|TEMPLATE FILE.png [WIDTHxHEIGHT] [LANGUAGE]\n";
    return 2;
  }
  Screen::Options options{.width = 2400, .height = 1200, .hidden = true};
  auto language = LanguageCode::en_US;
  for (int i = 3; i < count; ++i) {
    if (const auto found = FromString<LanguageCode>(words[i]))
      language = *found;
    else if (std::sscanf(words[i], "%dx%d", &options.width, &options.height) != 2)
      std::cerr << words[i] << " is neither a size nor a language\n";
  }
  if (!Screen::Open(options)) return 1;
  Localizations::ProcessTranslationLoad(language);
  if (!Show(words[1])) return 1;
  for (int i = World::Find<Canvas>() ? framesOfInterface : framesOfWorld; i > 0; --i) RunFrame(1.0 / 60);
  const bool isSaved = Screen::Capture().SavePng(words[2]);
  World::Reset();
  return isSaved ? 0 : 1;
}
