#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class RewardEntry;

// One step of an opening: a reward, and the skin that came with it if it is a superstar.
struct RewardItem {
    int TotalItemAmount() const { return bool(MainRewardEntry) + bool(ExtraRewardEntry); }

    Ptr<RewardEntry> MainRewardEntry;
    bool IsDuplicatedMainRewardEntry = false;
    bool CanShowRecruitSuperStarAnimation = false;
    Ptr<RewardEntry> ExtraRewardEntry = nullptr;
    bool IsDuplicatedExtraRewardEntry = false;
};

namespace PlayerInfoScriptExtension {

// Whether the player had that before. From now on it counts as collected, so the second of two equal ones is a duplicate.
bool HasRewardEntry(const RewardEntry& entry);
// Skins go with their superstars, the other ones to the end.
List<RewardItem> GetRewardItemsFromRewardEntries(const List<Ptr<RewardEntry>>& entries);
List<RewardItem> GetRewardItemsFromRewardEntries_R32(const List<Ptr<RewardEntry>>& entries); // each alone, in their order

} // namespace PlayerInfoScriptExtension
