/*
 * Holds the data of collectible posters and picks the boosts that count in a game mode. A
 * MomentPosterItem points to its table row and lists its boosts, each tagged with a mode;
 * GetBoostsByGameMode hands the mode to FilterBoosts, which gathers the matching ones in a new
 * list.
 */
#pragma once
#include "data/DataManager.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "superstars/Enums.h"
#include <string>

class MomentPosterBoostItem {
public:
    std::string ID;
    double BoostVal = 0;
    // GLOBAL, the default, makes a boost count in every mode.
    MomentPosterGameMode GameMode = MomentPosterGameMode::GLOBAL;
};

class MomentPosterData {
public:
    std::string ID, TokenID;
    int TokenAmount = 0; // that unlock it
};
class MomentPosterDataManager {
public:
    static MomentPosterDataManager& Instance()
    {
        // Built at the first call; every caller shares this one object.
        static MomentPosterDataManager instance;
        return instance;
    }
    const List<Ptr<MomentPosterData>>& GetDatabase() const
    {
        NOT_BUILT();
        return m_rows;
    }

private:
    List<Ptr<MomentPosterData>> m_rows;
};

// A collectible poster that lends boosts to the superstars it names.
class MomentPosterItem {
public:
    MomentPosterItem(std::string_view id, int experience, int level, int rarity, bool unlocked, bool fake) { NOT_BUILT(); }

    MomentPosterItem(const Ptr<MomentPosterData>& row, int64_t experience, int level, int rarity, bool unlocked) : ID(row->ID), PosterData(row), Rarity(rarity) { NOT_BUILT(); }
    void Unlock(int64_t experience, int level, int rarity) { NOT_BUILT(); }
    void UpdateLevel(int64_t experience, int level, int previousLevel) { NOT_BUILT(); }
    void UpdateRarity(int rarity) { NOT_BUILT(); }
    void ResetQualifiedWrestlerNumber() { NOT_BUILT(); }
    std::string DisplayName() const
    {
        NOT_BUILT();
        return {};
    }
    int TokenConversionRate() const
    {
        NOT_BUILT();
        return 0;
    }

    std::string ID;
    Ptr<MomentPosterData> PosterData;
    int Rarity = 0;
    bool Activated = false;
    // Once Activated is set, the answer is false whatever the other two say.
    bool ReadyToActive() const { return IsUnlocked() && !Activated && AbleToUnlockBoost(); }
    bool IsReadyToUnlock() const // its tokens are there
    {
        NOT_BUILT();
        return false;
    }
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
    // Copies only the pointers, in the order of BoostItem, so a change to a returned boost also
    // shows on the poster. With one GLOBAL boost and one for each of two other modes, asking for
    // one of those modes gives two boosts, and asking for GLOBAL gives only the GLOBAL one.
    List<Ptr<MomentPosterBoostItem>> FilterBoosts(MomentPosterGameMode mode) const
    {
        List<Ptr<MomentPosterBoostItem>> boosts;
        // No entry may be null, as each is dereferenced.
        for (const Ptr<MomentPosterBoostItem>& boost : BoostItem)
            if (boost->GameMode == MomentPosterGameMode::GLOBAL || boost->GameMode == mode) boosts.push_back(boost);
        return boosts;
    }
};
