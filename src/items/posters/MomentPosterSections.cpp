#include "items/posters/MomentPosterSections.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Sort.h"
#include "items/posters/MomentPosterItem.h"

// The last tier comes first where the order rises.
static int RankOf(const MomentPosterItem& poster, MomentPosterFilterType order)
{
    switch (order) {
    case MomentPosterFilterType::Rarity: return poster.Rarity;
    case MomentPosterFilterType::Tier: return poster.TierData ? -poster.TierData->Priority : 0;
    default: return poster.Level;
    }
}

List<MomentPosterSection> MomentPosterSection::GetAll(MomentPosterFilterType order, bool isDescending)
{
    enum Section { Unlock, Activate, StarUp, Active, Inactive, Locked };
    List<MomentPosterSection> sections = {{"!!R57_READY_TO_UNLOCK_TITLE"}, {"!!R57_READY_TO_ACTIVE_TITLE"},
        {"!!R57_READY_TO_STAR_UP_TITLE"}, {"!!R57_ACTIVE_TITLE"}, {"!!R57_INACTIVE_TITLE"}, {""}};
    const auto sectionOf = [](const MomentPosterItem& poster) {
        switch (poster.State()) {
        case MomentPosterState::ReadyToUnlock: return Unlock;
        case MomentPosterState::InActive: return poster.AbleToUnlockBoost() ? Activate : Inactive;
        case MomentPosterState::Active: return poster.ShouldShowRarityUpBadge() ? StarUp : Active;
        default: return Locked;
        }
    };
    for (const Ptr<MomentPosterItem>& poster : PlayerInfoScript::Resources().MomentPosters)
        sections[sectionOf(*poster)].posters.Add(poster);
    for (MomentPosterSection& section : sections)
        StableSort(section.posters, [&](const Ptr<MomentPosterItem>& a, const Ptr<MomentPosterItem>& b) {
            const int first = RankOf(*a, order), second = RankOf(*b, order);
            return isDescending ? first > second : first < second;
        });
    return sections;
}
