// On every island, earth, wood, stone, what stands about and who lives there look different. Levels name them
// all by season 1's names.
#pragma once

namespace quill {

void PutOnSeasonLook(int season);  // from 1

}  // namespace quill
