#include "factions/boss/FBLineupManager_R53.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FactionBossRequests.h"
#include "superstars/model/SuperstarEvents.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/Tell.h"

DESCRIBE(FBLineupManager_R53) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); } // it holds beyond a battle

SuperstarStyleType FBLineupManager_R53::GetSubClassFromSlotIndex(int index)
{
    return index >= 0 && index < int(std::size(kPlaces)) ? kPlaces[index] : Style::None;
}

// Who has got another form since counts as himself. Whoever isn't named is free again: the next boss asks for a new lineup.
void FBLineupManager_R53::LoadLineup(const List<std::string>& superstarIds)
{
    const LKResourceData& owned = PlayerInfoScript::Resources();
    for (const auto& [style, superstar] : lineupDict) superstar->InFactionBossLineup = false;
    lineupDict.clear();
    for (const std::string& id : superstarIds) {
        Ptr<WrestlerItem> superstar = owned.Wrestlers.Find([&](const Ptr<WrestlerItem>& one) { return one->Form->ID == id; });
        if (!superstar)
            if (const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id))
                superstar = owned.GetWrestlerBySSGroupID(row->GroupID());
        if (!superstar) continue;
        superstar->InFactionBossLineup = true; // also who is hurt: he will be well again
        lineupDict.Set(superstar->GetSSSubClass(), superstar);
    }
}

// All superstars are others after the roster has been read again.
void FBLineupManager_R53::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetAllWrestlers, [](FBLineupManager_R53& self) { self.LoadLineup(self.SuperstarIds()); });
}

void FBLineupManager_R53::SetLineup(const Ptr<WrestlerItem>& superstar, Style style)
{
    if (const Ptr<WrestlerItem> before = GetWrestlerBySubClass(style)) before->InFactionBossLineup = false;
    superstar->InFactionBossLineup = !superstar->IsInjured();
    if (superstar->InFactionBossLineup) lineupDict.Set(style, superstar);
    else lineupDict.Remove(style);
}

List<std::string> FBLineupManager_R53::SuperstarIds() const
{
    List<std::string> ids;
    for (const auto& [style, superstar] : lineupDict) ids.Add(std::string(superstar->Form->ID));
    return ids;
}

void FBLineupManager_R53::SaveLineup()
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    const Ptr<BossEventData> event = events ? events->currentBossEvent : nullptr;
    const auto tellUnlessSaved = Bind(this, [ids = SuperstarIds()](const FBLineupManager_R53& self, bool isAnswered, const Value&) {
        if (!isAnswered || self.SuperstarIds() != ids) Tell("!!ERROR", "!!BOSS_LINEUP_NOT_SAVED");
    });
    const auto askIfLost = [tellUnlessSaved](bool isSaved, const Value&) { // the server may have saved it all the same
        if (!isSaved) Multiplayer::GetFactionBossData(tellUnlessSaved)->AlsoIfLost()->Execute();
    };
    Multiplayer::SetFactionBossLineup(SuperstarIds(), event ? event->ID : "", askIfLost)->AlsoIfLost()->Execute();
}

void FBLineupManager_R53::RemoveSSFromLineup(const Ptr<WrestlerItem>& superstar)
{
    lineupDict.Remove(superstar->GetSSSubClass());
    superstar->InFactionBossLineup = false;
    SaveLineup();
}

void FBLineupManager_R53::UpdateSSInLineup(const Ptr<WrestlerItem>& superstar)
{
    const Style style = superstar->GetSSSubClass();
    const Ptr<WrestlerItem> before = GetWrestlerBySubClass(style);
    if (!before || before->Form->GroupID() != superstar->Form->GroupID()) return;
    SetLineup(superstar, style);
    SaveLineup();
}

void FBLineupManager_R53::UnlockSSFromLobby()
{
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers) superstar->InFactionBossLobby = false;
}
