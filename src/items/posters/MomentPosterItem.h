#pragma once
#include "engine/core/Value.h"
#include "items/posters/MomentPosterBoostItem.h"
#include "items/posters/MomentPosterData.h"
#include "superstars/Enums.h"
#include <optional>

ENUM(MomentPosterState, Active = 0, ReadyToUnlock, InActive, Locked)

// A collectible poster that lends boosts to the superstars it names. Tokens unlock it, enough qualified superstars let the
// player activate it. The server owns its state; each list that it sends replaces all items, so keep their ids.
class MomentPosterItem : public Shared {
public:
    using Boosts = List<Ptr<MomentPosterBoostItem>>;

    MomentPosterItem(Ptr<MomentPosterData> row, int64_t exp, int level, int rarity, bool unlock);
    MomentPosterItem(std::string_view posterID, int64_t exp, int level, int rarity, bool unlock, bool fakeData);
    // What the posters of an opponent give in a mode, from their levels by id. Unknown posters are left out.
    static Boosts GetOpponentBoosts(const Value& levels, MomentPosterGameMode mode);

    std::string ID;
    int Level = 1;
    int Rarity = 1;
    int64_t Exp = 0; // within its level
    bool Activated = false;
    int previousLevel = 0;
    bool isUnlocked = false; // as the server says; ask IsUnlocked
    bool isFakeData = false; // a preview
    Ptr<MomentPosterData> PosterData;
    Ptr<MomentPosterTierData> TierData;
    Ptr<MomentPosterLevelData> LevelData;
    Ptr<MomentPosterRarityData> RarityData;

    std::string DisplayName() const { return PosterData->DisplayName(); }
    const List<std::string>& WrestlerIDs() const { return PosterData->WrestlerIDs; } // of groups
    MomentPosterState State() const;

    // Unlocking
    const std::string& TokenID() const { return PosterData->TokenID; }
    int64_t TokenAmount() const { return PosterData->TokenAmount; }
    int64_t TokenPlayerHas() const;
    int TokenConversionRate() const { return TierData ? TierData->TokenConversionRate : 0; }
    bool IsAutoUnlock() const { return TokenAmount() == 0; }
    bool IsUnlocked() const { return isUnlocked || IsAutoUnlock(); }
    bool IsReadyToUnlock() const { return State() == MomentPosterState::ReadyToUnlock; }
    void Unlock(int64_t exp, int level, int rarity);

    // Activating
    int NumberWrestlerRequire() const { return TierData ? TierData->MinSSRequirement : 0; }
    int TierRarityIntRequire() const; // the rung from which a superstar qualifies
    int NumberQualifiedWrestler() const;
    void ResetQualifiedWrestlerNumber() { m_qualified.reset(); }
    bool AbleToUnlockBoost() const { return TierData && NumberQualifiedWrestler() >= NumberWrestlerRequire(); }
    bool ReadyToActive() const { return IsUnlocked() && !Activated && AbleToUnlockBoost(); }
    void ActiveMomentPoster(); // when it is able to
    void DisableActiveBadge(); // activates it at once, and takes that back if the server doesn't agree

    // Boosts
    const Boosts& BoostItem() const;
    Boosts GetBoostsByGameMode(MomentPosterGameMode mode) const; // with those of all modes

    // Growing
    bool EnoughExp(const MomentPosterLevelData& level) const; // with the shards of its superstars
    bool CanLevelUp() const;
    bool AtMaxRarity() const;
    Ptr<MomentPosterItem> NexRarityMomentPosterItem() const;
    void UpdateLevel(int64_t exp, int level, int oldLevel);
    void UpdateRarity(int newRarity);

    // Badges
    bool ShouldShowNewBadge() const;
    bool ShouldShowRarityUpBadge() const;
    void DisableNewBadge(bool shouldSaveDataToLocal);
    void DisableRarityUpBadge(bool shouldSaveDataToLocal);

private:
    void LookUpRows();
    void OnActivationAnswered(bool succeeded, const Value&);

    mutable std::optional<int> m_qualified;
    mutable std::optional<Boosts> m_boosts;
};
