// Asks the player, where the law wants it, whether data may be gathered; see "consent" in device.json:
// { "status": "Required", "after": 1 }. By default no question is needed.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(ConsentStatus, Unknown, NotRequired, Required, Obtained)

// The question itself.
class ConsentForm {
 public:
  void Show(std::function<void(std::optional<std::string> error)> dismissed);
};

namespace Consent {

using Done = std::function<void(std::optional<std::string> error)>;

void Update(Done done);
ConsentStatus Status();
bool IsFormAvailable();
void LoadForm(std::function<void(std::shared_ptr<ConsentForm>, std::optional<std::string> error)> done);
// Puts the question on the screen and calls back once it is answered. Without it, the answer is yes.
void SetFormScreen(std::function<void(std::function<void()> answered)> show);
void Reset();

}  // namespace Consent

}  // namespace quill
