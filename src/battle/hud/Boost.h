#pragma once
#include "engine/core/Ptr.h"
#include "superstars/Enums.h"
#include <string>

class MomentPosterItem;
class Sprite;

// One line of a list of boosts.
class Boost {
public:
    Boost(
        Ptr<Sprite> icon, std::string benefit, int rarity, WrestlerTier tier, bool shouldDisableUI, Ptr<MomentPosterItem> poster = nullptr)
        : Icon(std::move(icon)),
          BoostBenefit(std::move(benefit)),
          Rarity(rarity),
          Tier(tier),
          ShouldDisableUI(shouldDisableUI),
          IsMomentPosterBoost(poster),
          momentPosterItem(std::move(poster))
    {
    }
    Boost(std::string iconODLPath, std::string benefit, int rarity, WrestlerTier tier, bool shouldDisableUI,
        Ptr<MomentPosterItem> poster = nullptr)
        : Boost(Ptr<Sprite>(), std::move(benefit), rarity, tier, shouldDisableUI, std::move(poster))
    {
        IconODLPath = std::move(iconODLPath);
    }

    Ptr<Sprite> Icon;
    std::string BoostBenefit;
    int Rarity = 0;
    WrestlerTier Tier = WrestlerTier::Bronze;
    std::string IconODLPath; // of an on-demand picture, without an icon
    int talent = 0;          // 0: none is shown
    bool ShouldDisableUI = false;
    bool IsMomentPosterBoost = false;
    Ptr<MomentPosterItem> momentPosterItem;

    void SetCap(bool capped, std::string description)
    {
        beenCap = capped;
        capDesc = std::move(description);
    }
    bool beenCap = false;
    std::string capDesc;

    const std::string& ToString() const { return BoostBenefit; }
};
