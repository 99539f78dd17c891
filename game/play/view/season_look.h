// On every island, earth, wood, stone and what stands about look different. Levels name them all by season 1's names.
#pragma once

namespace quill {

void PutOnSeasonLook(int season);  // from 1

}  // namespace quill
