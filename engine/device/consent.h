// Asks the player for consent to data collection where the law requires it. "consent" in device.json sets the
// answer, e.g. { "status": "Required", "after": 1 }. By default no consent is required.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(ConsentStatus, Unknown, NotRequired, Required, Obtained)

// The consent dialog.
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
// Registers the function that displays the dialog and calls `answered` when the player has responded. Without
// it, `ConsentForm::Show` counts as answered at once.
void SetFormScreen(std::function<void(std::function<void()> answered)> show);
void Reset();

}  // namespace Consent

}  // namespace quill
