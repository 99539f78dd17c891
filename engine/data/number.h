// Numbers with fractions in texts. Not every platform's std::from_chars reads them.
#pragma once

#include <optional>
#include <string_view>

namespace quill {

std::optional<double> ReadNumber(std::string_view text);  // nothing unless the whole text is one

}  // namespace quill
