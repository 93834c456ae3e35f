#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "superstars/Enums.h"
#include <string>

class MomentPosterBoostItem {
public:
    std::string ID;
    double BoostVal = 0;
    MomentPosterGameMode GameMode = MomentPosterGameMode::GLOBAL;
};

// A collectible poster that lends boosts to the superstars it names.
class MomentPosterItem {
public:
    MomentPosterItem(std::string_view id, int experience, int level, int rarity, bool unlocked, bool fake) { NOT_BUILT(); }

    bool Activated = false;
    List<Ptr<MomentPosterBoostItem>> BoostItem;

    bool IsUnlocked() const
    {
        NOT_BUILT();
        return false;
    }
    bool AbleToUnlockBoost() const
    {
        NOT_BUILT();
        return false;
    }
    // Ids of the superstar groups that it names.
    const List<std::string>& WrestlerIDs() const
    {
        NOT_BUILT();
        static const List<std::string> none;
        return none;
    }
    // Those of that mode and those of all modes.
    List<Ptr<MomentPosterBoostItem>> GetBoostsByGameMode(MomentPosterGameMode mode) const
    {
        return FilterBoosts(mode);
    }
    int TierRarityIntRequire() const
    {
        NOT_BUILT();
        return 0;
    }

private:
    List<Ptr<MomentPosterBoostItem>> FilterBoosts(MomentPosterGameMode mode) const
    {
        List<Ptr<MomentPosterBoostItem>> boosts;
        for (const Ptr<MomentPosterBoostItem>& boost : BoostItem)
            if (boost->GameMode == MomentPosterGameMode::GLOBAL || boost->GameMode == mode) boosts.push_back(boost);
        return boosts;
    }
};
