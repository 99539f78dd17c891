// Tells the makers how far their players get.
#pragma once

namespace quill {

void ReportVictory();  // in the present level

}  // namespace quill
