// The player's line-up for feuds.
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "net/RequestBuilder.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"

using LineUpOfFeud = List<Ptr<WrestlerItem>>;

static Ptr<AllianceUserData> SelfInFaction() { return AllianceManager::HasInstance() ? AllianceManager::Instance()->GetSelf() : nullptr; }

static LineUpOfFeud OwnedByIds(const List<std::string>& ids)
{
    LineUpOfFeud superstars;
    for (const std::string& id : ids) superstars.Add(id.empty() ? nullptr : PlayerInfoScript::Resources().GetWrestlerFromFormId(id));
    return superstars;
}

// {"Talent": number, "Wrestlers": [id, or "" for a free place]}
void FactionFeudManager::UpdatePlayerRoster(const Value& lineUp)
{
    List<std::string> ids;
    const Value* named = lineUp.Find("Wrestlers");
    for (const Value& id : named && named->IsList() ? named->List() : ValueList())
        ids.Add(id ? WrestlerMappingLTSDataManager::Instance().GetShortKey(id.To<std::string>()) : "");
    const LineUpOfFeud superstars = OwnedByIds(ids);
    if (!curPlayerRoster) curPlayerRoster = New<FactionFeudMember>();
    curPlayerRoster->Populate(SelfInFaction(), ids, superstars, TFUtils::LoadInt(lineUp, "Talent", 0));
}

void FactionFeudManager::RefreshPlayerRoster()
{
    const Ptr<AllianceUserData> self = SelfInFaction();
    if (!self || !curPlayerRoster || curPlayerRoster->wrestlerIds.empty()) return;
    const List<std::string> ids = curPlayerRoster->wrestlerIds;
    curPlayerRoster->Populate(self, ids, OwnedByIds(ids), curPlayerRoster->totalTalent);
}

void FactionFeudManager::CreateEmptyRoster()
{
    constexpr int kPlacesWithoutFeud = 9, kMostPlaces = 1000;
    const Ptr<AllianceUserData> self = SelfInFaction();
    if (!self) return;
    int places = 0;
    for (const Ptr<FightCardSlotTemplateData>& slot : curFactionFeud ? curFactionFeud->slots : List<Ptr<FightCardSlotTemplateData>>())
        if (slot) places += slot->Slots;
    const size_t count = size_t(places > 0 ? std::min(places, kMostPlaces) : kPlacesWithoutFeud);
    if (!curPlayerRoster) curPlayerRoster = New<FactionFeudMember>();
    curPlayerRoster->Populate(self, List<std::string>(count), LineUpOfFeud(count), 0);
}

void FactionFeudManager::TriggerSaveLineup(Callback<> done)
{
    bool hasChanged = false;
    for (size_t i = 0; curPlayerRoster && i < curPlayerRoster->wrestlers.size(); ++i) {
        const Ptr<WrestlerItem> superstar = curPlayerRoster->wrestlers[i];
        if (!superstar || !superstar->Form->isJQVS() || superstar->Form->CanBeAccessedByPlayer()) continue;
        curPlayerRoster->wrestlers[i] = nullptr;
        curPlayerRoster->wrestlerIds[i].clear();
        hasChanged = true;
    }
    if (!hasChanged) return done();
    PlayerInfoScript::Instance()->SaveLK();
    curPlayerRoster->RefreshTotalTalent();
    SavePlayerRoster([done](bool) { done(); });
}

void FactionFeudManager::SavePlayerRoster(Callback<bool> done)
{
    if (!curFactionFeud || !curPlayerRoster) return done(true);
    int boost = 0;
    for (const Ptr<WrestlerItem>& superstar : curPlayerRoster->wrestlers)
        if (const Ptr<BeltItem_R39> belt = superstar ? BeltRuneManager_R39::GetBeltRuneManager()->GetSsBelt(*superstar) : nullptr)
            boost += belt->TotalTalentBoost;
    const auto save = useOldApiOndrik ? Multiplayer::SaveFeudRoster : Multiplayer::SaveFeudRosterR56;
    const UnsentRequest request = save(curFactionFeud->ID, curPlayerRoster->wrestlerIds, curPlayerRoster->totalTalent, boost,
        [done](bool isSaved, const Value&) { done(isSaved); });
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

// ---- Marks on the player's superstars

static void MarkAsInFeud(WrestlerItem& superstar, bool isInFeud) { superstar.InFactionFeud = superstar.IsSkinLocked = isInFeud; }

void FactionFeudManager::FlagSuperstarForFactionFeud(std::string_view superstarId, bool isInFeud)
{
    if (const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerFromFormId(superstarId))
        MarkAsInFeud(*superstar, isInFeud);
}

// A line-up without anybody tells nothing about them.
void FactionFeudManager::HandlePlayerWrestlerFactionFeudStatus()
{
    if (!PlayerInfoScript::HasInstance()) return;
    const std::string& player = PlayerInfoScript::Player().ID;
    const bool takesPart = GetSelf() || (curPendingMatchup && curPendingMatchup->GetMemberByID(player));
    List<std::string> lineUp;
    for (const Ptr<WrestlerItem>& superstar : curPlayerRoster ? curPlayerRoster->wrestlers : LineUpOfFeud())
        if (superstar && superstar->Form) lineUp.Add(std::string(superstar->Form->ID));
    if (takesPart && lineUp.empty()) return;
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers)
        if (superstar && superstar->Form) MarkAsInFeud(*superstar, takesPart && lineUp.Contains(superstar->Form->ID));
}
