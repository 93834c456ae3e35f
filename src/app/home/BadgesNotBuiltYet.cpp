#include "app/home/BadgingSystemManager_R48.h"
#include "engine/core/NotBuilt.h"

// Goes as soon as these have their own files.
using Badges = BadgingSystemManager_R48;

static bool Unmarked()
{
    NOT_BUILT();
    return false;
}

bool Badges::GetCareerState(CareerTarget) { return Unmarked(); }
bool Badges::GetEventState(EventTarget) { return Unmarked(); }
bool Badges::GetRBEState(RBETarget) { return Unmarked(); }
bool Badges::GetFactionState(FactionTarget) { return Unmarked(); }
bool Badges::CheckDailyMissionBadge(int) { return Unmarked(); }
bool Badges::CheckLeagueBadge(int) { return Unmarked(); }
bool Badges::CheckManagerRewardBadge(int) { return Unmarked(); }
bool Badges::CheckGachaForLootButton() const { return Unmarked(); }
bool Badges::CheckBadgeForMomentPosterButton() { return Unmarked(); }
void Badges::ClearSSBadgeData(std::string_view, bool) { NOT_BUILT(); }
void Badges::DispatchMomentPosterrBadgeChanged() { NOT_BUILT(); }
void Badges::DispatchProfileHomeBadgeChangedEvent(int, bool) { NOT_BUILT(); }
void Badges::OpenInventoryItem(std::string_view, int64_t) { NOT_BUILT(); }
void Badges::SaveInventoryItemToLocal(std::string_view, int64_t) { NOT_BUILT(); }
void Badges::UpdateNewSSBadge(const Ptr<PosterData>&) { NOT_BUILT(); }
void Badges::UpdateRosterTitleTabBadgeState() { NOT_BUILT(); }
std::string Badges::GetGachaKey(std::string_view id, GachaBadgeType type) { return std::string(id) + "_" + NameOf(type); }
