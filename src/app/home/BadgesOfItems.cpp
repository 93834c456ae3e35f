// BadgingSystemManager_R48: the badges of gachas and of what the player owns.
#include "app/home/BadgingSystemManager_R48.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "gacha/GachaEventDataManager.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/CurrencyData.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/skins/NewSkinsStackManager.h"
#include "tutorial/TutorialController.h"

// ---- Gachas

void BadgingSystemManager_R48::MarkGachasWithTickets()
{
    for (const Ptr<GachaEventData>& event : GachaEventDataManager::Instance().GetEventsWithBadge()) {
        // Only gachas that cost exactly one unit take part, so that owning one is enough to pay.
        // The test for a currency also guards the ID read below.
        if (event->Cost != 1 || !event->Currency) continue;
        const std::string key = GetGachaKey(event->ID, GachaBadgeType::GachaSufficentToken);
        const bool hasTicket = PlayerInfoScript::Resources().GetCurrencyAmount(event->Currency->ID) > 0;
        // Must come before the write below. "Loot" is lit when a ticket appears where none was
        // marked; after the write the key would already be set and this would never happen. Later
        // passes with the same ticket leave "Loot" alone.
        if (hasTicket && !IsMarked(BadgeGroup::Gacha, key)) SetBadgeState(BadgeGroup::Gacha, "Loot", true);
        // Also turns the mark off once the tickets are spent, which lets the next ticket light
        // "Loot" again.
        SetBadgeState(BadgeGroup::Gacha, key, hasTicket);
    }
}

std::string BadgingSystemManager_R48::GetGachaKey(std::string_view id, GachaBadgeType type)
{
    // For the ID "g7" the keys are "g7_s", "g7_l" and plain "g7". Both token types share one
    // suffix, so the same ID under either type means the same mark.
    switch (type) {
    case GachaBadgeType::GachaSufficentToken:
    case GachaBadgeType::SBGSufficentToken: return std::string(id) + "_s";
    case GachaBadgeType::SBGLevelUp: return std::string(id) + "_l";
    default: return std::string(id);
    }
}

// ---- Superstars

void BadgingSystemManager_R48::UpdateNewSSBadge(const Ptr<PosterData>& poster)
{
    // A poster that is null or has nobody to recruit changes nothing.
    if (const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr) UpdateNewSSBadge(recruit->GroupID());
}

void BadgingSystemManager_R48::UpdateNewSSBadge(std::string_view groupId)
{
    // A key that exists with the value false has been seen and must not light up again; a
    // superstar already owned is no news.
    if (groupId.empty() || HasBadgeKey(BadgeGroup::Roster, groupId) || PlayerInfoScript::Resources().GetWrestlerBySSGroupID(groupId))
        return;
    SetBadgeState(BadgeGroup::Roster, groupId, true);
    DispatchRosterBadgeChanged(0);
}

void BadgingSystemManager_R48::ClearSSBadgeData(std::string_view groupId, bool save)
{
    // Erasing the key forgets that the superstar was ever marked, so UpdateNewSSBadge may mark it
    // again. Pass save as false to clear several and save once afterwards.
    RemoveBadgeState(BadgeGroup::Roster, groupId);
    if (save) Save();
}

void BadgingSystemManager_R48::UpdateRosterTitleTabBadgeState()
{
    // Nothing to do while the roster screen is not found.
    if (const Ref<RosterInventoryController> roster = FindScreen<RosterInventoryController>()) roster->UpdateTitleTabBadge();
}

void BadgingSystemManager_R48::TellRoster()
{
    const Ref<BadgingSystemManager_R48>& badges = Instance();
    // Callers need not check for the manager themselves; without one the call does nothing.
    if (!badges) return;
    badges->UpdateRosterTitleTabBadgeState();
    badges->DispatchRosterBadgeChanged(0);
}

// ---- The roster's tabs

// A newcomer has to be told that coins can be turned into levels; afterwards he knows.
static bool CanNewcomerTrain()
{
    constexpr int kLastLeagueOfNewcomers = 2;
    // Applies after the tutorial and up to league 2 inclusive; from league 3 on the hint is gone.
    if (!TutorialController::IsFTUEComplete() || PlayerInfoScript::League().CurrentLeagueLevel() > kLastLeagueOfNewcomers) return false;
    // At level 10 with coins for level 12 the hint shows; with coins for no more than level 10 it
    // does not.
    return PlayerInfoScript::Resources().Wrestlers.Any([](const Ptr<WrestlerItem>& superstar) {
        return superstar && superstar->Form && !superstar->IsMaxLevel() && UpgradeRules::AffordableLevel(*superstar) > superstar->Level();
    });
}

bool BadgingSystemManager_R48::GetRosterState()
{
    // The hint belongs to no tab, so the roster can be lit while none of its tabs is.
    if (CanNewcomerTrain()) return true;
    for (RosterInventoryController::TabType tab : All<RosterInventoryController::TabType>())
        if (GetRosterTabBadgeState(int(tab))) return true;
    return false;
}

static List<Ptr<BeltItem_R39>> OwnedBelts()
{
    const Ptr<BeltRuneManager_R39>& manager = PlayerInfoScript::Resources().GetBeltRuneManager();
    List<Ptr<BeltItem_R39>> belts;
    // Without a manager the player counts as owning no belts.
    if (manager)
        for (const auto& [id, belt] : manager->allBelts) belts.Add(belt);
    return belts;
}

bool BadgingSystemManager_R48::GetRosterTabBadgeState(int tabType)
{
    using Tab = RosterInventoryController::TabType;
    PlayerLeagueManager& league = PlayerInfoScript::League();
    switch (Tab(tabType)) {
    case Tab::Superstar: return AnyMarked(BadgeGroup::Roster);
    case Tab::Titles:
        // A locked feature shows no badge, and the belts are then not even gathered. The nullptr
        // makes each belt look up the new runes for itself.
        return league.IsFeatureUnlocked(FeatureGating::Titles) &&
               OwnedBelts().Any([&](const Ptr<BeltItem_R39>& belt) { return GetRosterBeltBadgeState(*belt, nullptr) > 0; });
    case Tab::MomentPoster: return league.IsFeatureUnlocked(FeatureGating::MomentPoster) && CheckBadgeForMomentPosterButton();
    }
    return false;
}

// ---- Belts and runes

static BadgingSystemManager_R48::Runes NewRunes()
{
    BadgingSystemManager_R48::Runes runes;
    const Ptr<BeltRuneManager_R39>& manager = PlayerInfoScript::Resources().GetBeltRuneManager();
    if (!manager) return runes;
    // Being in the map is what makes a rune new; the value is not looked at. IDs for which the
    // manager has no rune are skipped.
    for (const auto& [id, mark] : PlayerInfoScript::Player().NewRunes.Map())
        if (const Ptr<RuneItem_R39> rune = manager->GetRuneItem(id)) runes.Add(rune);
    return runes;
}

static bool Fits(const RuneItem_R39& rune, const BeltSlot_R39& slot)
{
    // A filled slot never matches, so a new rune draws no attention to a slot where it would have
    // to replace another.
    return slot.SlotStatus == BeltSlotStatus::Empty && rune.data && rune.data->SlotID == slot.SlotID;
}

bool BadgingSystemManager_R48::GetRosterBeltSlotBadgeState(const BeltSlot_R39& slot, const Runes& newRunes) const
{
    return !IsAsleep() && newRunes.Any([&](const Ptr<RuneItem_R39>& rune) { return Fits(*rune, slot); });
}

int BadgingSystemManager_R48::GetRosterBeltBadgeState(const BeltItem_R39& belt, const Runes* newRunes) const
{
    if (IsAsleep()) return 0;
    // A new belt is marked whatever its slots hold. The result is 0 or 1, not a count of runes or
    // slots.
    if (PlayerInfoScript::Player().NewBelts.Contains(belt.ID)) return 1;
    // A caller that goes through many belts can pass the list in, so it is not gathered again for
    // each one.
    const Runes runes = newRunes ? *newRunes : NewRunes();
    return belt.Slots.Any([&](const Ptr<BeltSlot_R39>& slot) { return GetRosterBeltSlotBadgeState(*slot, runes); });
}

BadgingSystemManager_R48::Runes BadgingSystemManager_R48::GetRosterSkillRuneListShouldShowBadge() const
{
    Runes marked;
    if (IsAsleep()) return marked;
    const Runes runes = NewRunes();
    for (const Ptr<BeltItem_R39>& belt : OwnedBelts())
        for (const Ptr<BeltSlot_R39>& slot : belt->Slots)
            for (const Ptr<RuneItem_R39>& rune : runes)
                if (rune->Type == RuneType::Skill && Fits(*rune, *slot)) marked.Add(rune);
    return marked;
}

// ---- Moment posters: "poster;rarity" is marked while the poster is new. Rarity -1: never looked at.

namespace {
struct PosterMark {
    // The whole stored key, rarity included. Someone who knows just the poster's ID can't rebuild
    // it, yet needs it to change or remove the entry.
    std::string key;
    bool isNew = true;
    int rarity = -1;
};
}

static std::optional<PosterMark> FindPosterMark(const Map<std::string, bool>* marks, std::string_view posterId)
{
    if (!marks) return std::nullopt;
    // The rarity is unknown, so the keys are searched by prefix. The semicolon must follow the ID
    // directly, or "p1" would match "p12;3"; the size test keeps that index inside the key. "p1;3"
    // gives rarity 3. The first match wins, so a poster must not have two entries.
    for (const auto& [key, isNew] : *marks)
        if (key.size() > posterId.size() && key.starts_with(posterId) && key[posterId.size()] == ';')
            return PosterMark{key, isNew, std::atoi(key.c_str() + posterId.size() + 1)};
    return std::nullopt;
}

// "p1" with -1 gives "p1;-1", which FindPosterMark reads back as -1.
static std::string PosterKey(std::string_view posterId, int rarity) { return std::string(posterId) + ";" + std::to_string(rarity); }

void BadgingSystemManager_R48::InitMomentPosterBadgeData()
{
    for (const Ptr<MomentPosterItem>& poster : PlayerInfoScript::Resources().MomentPosters)
        if (!FindPosterMark(Data().Find(BadgeGroup::MomentPoster), poster->ID))
            AddNewBadgeState(BadgeGroup::MomentPoster, PosterKey(poster->ID, -1));
    Save();
}

bool BadgingSystemManager_R48::GetBadgeStateForNewMomentPoster(std::string_view posterId) const
{
    if (IsAsleep()) return false;
    const std::optional<PosterMark> mark = FindPosterMark(Data().Find(BadgeGroup::MomentPoster), posterId);
    // No entry counts as new, so a poster shows its badge even before InitMomentPosterBadgeData
    // has run.
    return !mark || mark->isNew;
}

bool BadgingSystemManager_R48::GetBadgeStateForMomentPosterRarity(const MomentPosterItem& poster) const
{
    if (IsAsleep()) return false;
    const std::optional<PosterMark> mark = FindPosterMark(Data().Find(BadgeGroup::MomentPoster), poster.ID);
    // A stored rarity of 2 lights the badge for a poster of rarity 3, but not for one of rarity 2.
    // With -1 there is nothing to compare with, so no rise is reported.
    return !mark || (mark->rarity >= 0 && mark->rarity < poster.Rarity);
}

int BadgingSystemManager_R48::GetMomentPosterRarityBadge(std::string_view posterId) const
{
    const std::optional<PosterMark> mark = FindPosterMark(Data().Find(BadgeGroup::MomentPoster), posterId);
    // The result -1 means either no entry or a rarity never looked at.
    return mark ? mark->rarity : -1;
}

void BadgingSystemManager_R48::SetNewMomentPoster(const MomentPosterItem& poster, bool save)
{
    const std::optional<PosterMark> mark = FindPosterMark(Data().Find(BadgeGroup::MomentPoster), poster.ID);
    // Reusing the found key keeps the rarity in it and avoids a second entry for the same poster.
    SetBadgeState(BadgeGroup::MomentPoster, mark ? mark->key : PosterKey(poster.ID, -1), false);
    if (save) Save();
}

void BadgingSystemManager_R48::SetRarityForMomentPoster(const MomentPosterItem& poster, bool save)
{
    const std::optional<PosterMark> mark = FindPosterMark(Data().Find(BadgeGroup::MomentPoster), poster.ID);
    // Since the rarity is part of the key, a new rarity means a new key. The old entry must go, or
    // FindPosterMark could still find it. The mark is a copy, so its isNew survives the removal
    // and is carried over.
    if (mark) RemoveBadgeState(BadgeGroup::MomentPoster, mark->key);
    SetBadgeState(BadgeGroup::MomentPoster, PosterKey(poster.ID, poster.Rarity), mark && mark->isNew);
    if (save) Save();
}

bool BadgingSystemManager_R48::CheckBadgeForMomentPosterButton()
{
    if (IsAsleep()) return false;
    const LKResourceData& resources = PlayerInfoScript::Resources();
    const auto wantsAttention = [&](const Ptr<MomentPosterItem>& poster) {
        if (!poster->IsUnlocked()) return poster->IsReadyToUnlock(); // what he has yet to find is no news
        return GetBadgeStateForNewMomentPoster(poster->ID) || GetBadgeStateForMomentPosterRarity(*poster) || poster->ReadyToActive();
    };
    // Spare tokens light the button even if no poster does.
    return resources.MomentPosters.Any(wantsAttention) || !resources.GetRedundantMomentPosterTokens().empty();
}

void BadgingSystemManager_R48::DispatchMomentPosterrBadgeChanged()
{
    // The roster has a poster tab, so its listeners are told as well as those of the posters.
    DispatchRosterBadgeChanged(0);
    Dispatch(BadgeGroup::MomentPoster, 0);
}

// New skins are not kept among this manager's marks; the answer comes from NewSkinsStackManager.
bool BadgingSystemManager_R48::IsNewSkin(std::string_view skinId) const { return NewSkinsStackManager::IsNew(skinId); }
