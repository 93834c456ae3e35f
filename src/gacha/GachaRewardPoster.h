#pragma once
#include "engine/core/Enum.h"

// How a drop of a gacha's pool is decorated.
class GachaRewardPoster {
public:
    ENUM_IN_CLASS(DisplayTier, RARITY1 = 0, RARITY2, RARITY3, RARITY4, RARITY5, RARITY6, RARITY7, RARITYFEATURED)
    ENUM_IN_CLASS(TagName, None = 0, Red, Blue, Gold, Purple)

    GachaRewardPoster(std::string_view tier, std::string_view sticker, std::string_view tag); // as the table of pools names them

    DisplayTier displayTier = DisplayTier::RARITY1;
    TagName tagName = TagName::None;
    std::string stickerName;
};
