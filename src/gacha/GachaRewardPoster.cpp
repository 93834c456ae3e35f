/*
 * Turns the texts of a pool's drop into the values that decorate it.
 */
#include "gacha/GachaRewardPoster.h"

GachaRewardPoster::GachaRewardPoster(std::string_view tier, std::string_view sticker, std::string_view tag)
    : displayTier(Parse(tier, DisplayTier::RARITY1)), stickerName(sticker)
{
    static constexpr std::pair<std::string_view, TagName> kTags[] = {
        {"tag_red", TagName::Red}, {"tag_blue", TagName::Blue}, {"tag_gold", TagName::Gold}, {"tag_purple", TagName::Purple}};
    // The match is exact, so an empty or differently written text leaves the tag at None.
    for (const auto& [text, name] : kTags)
        if (text == tag) tagName = name;
}
