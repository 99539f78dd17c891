// Whether a finger is on the interface, so that a tap on a button fires no shot.
#pragma once

#include "engine/input/input.h"
#include "engine/ui/interface.h"

namespace quill::MouseExtentions {

inline bool IsFirstTouchOverUI() {
  return !Input::Touches().empty() && Input::IsOverInterface(Input::Touches().front().finger);
}
inline bool HasTouchBeganOverUI() {
  return IsFirstTouchOverUI() && Input::Touches().front().phase == TouchPhase::Began;
}
inline bool HasTouchEndedOverUI() {
  return IsFirstTouchOverUI() && Input::Touches().front().phase == TouchPhase::Ended;
}
inline bool IsTouchMovingOverUI() { return IsFirstTouchOverUI(); }

inline bool IsPointerOverUIObject(Vec2 lastClickedPsn) { return Interface::ElementAt(lastClickedPsn); }
inline bool PickUpFinger(Vec2 lastClickedPsn) { return !IsPointerOverUIObject(lastClickedPsn); }

}  // namespace quill::MouseExtentions
