#include "factions/home/FactionManager_r47.h"

#include "core/Follow.h"
#include "core/ServerHours.h"
#include "core/TFUtils.h"
#include "engine/system/Preferences.h"
#include "events/SeasonEvents.h"
#include "factions/FactionEvents.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionRequests.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "factions/quests/SoloFactionQuestManager.h"

DESCRIBE(FactionManager_r47) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

StoredMark::operator bool() const { return Preferences::GetText(m_key) == "True"; }
StoredMark& StoredMark::operator=(bool value)
{
    Preferences::SetText(m_key, value ? "True" : "False");
    return *this;
}

FactionManager_r47::FactionManager_r47()
    : SoloFaction(New<::SoloFactionQuestManager>()), GroupFactionQuestManager(New<::GroupFactionQuestManager>())
{
}

void FactionManager_r47::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onLeagueUp, &FactionManager_r47::HandleOnLeagueUp);
    Follow(this, ServerHours::onNewHour, &FactionManager_r47::AskForNews); // new quests, above all
    FollowQuests();
}

void FactionManager_r47::AskForNews()
{
    // Its rank in a feud that has just ended, too; the answer asks for the badges.
    if (AllianceManager::IsInFaction()) Multiplayer::GetPlayerAlliance()->Execute();
}

void FactionManager_r47::ResetFactionUIVars()
{
    GetInvasionDone = GetFactionR23Done = GetFactionQuestDone = false;
    GetInvasionDoneButError = GetFactionR23DoneButError = GetFactionQuestDoneButError = false;
}
bool FactionManager_r47::CanOpenFactionUI() const { return GetInvasionDone && GetFactionR23Done && GetFactionQuestDone; }
bool FactionManager_r47::HasErrors() const { return GetInvasionDoneButError || GetFactionR23DoneButError || GetFactionQuestDoneButError; }

// ---- Quests

void FactionManager_r47::FollowQuests()
{
    using Self = FactionManager_r47;
    Follow(
        this, ICMultiplayerEvent::onProcessUpdateAllianceData, [](Self& self) { self.GroupFactionQuestManager->UpdateContributionData(); });
    Follow(this, ICMultiplayerEvent::onProcessPlayerAlliance,
        [](Self& self, AllianceProcessResult) { self.GroupFactionQuestManager->UpdateContributionData(); });
    Follow(this, ICMultiplayerEvent::onProcessAddAllianceMember,
        [](Self& self, const Ptr<AllianceUserData>&) { self.GroupFactionQuestManager->UpdateContributionData(); });
    Follow(this, ICMultiplayerEvent::onProcessRemoveAllianceMember, [](Self& self, const std::string&, const std::string&, bool) {
        if (!AllianceManager::IsInFaction()) self.ForgetQuestNews();
        self.GroupFactionQuestManager->UpdateContributionData();
    });
    Follow(this, ICMultiplayerEvent::onDebugSetEndTime,
        [](Self& self, int64_t end) { self.GroupFactionQuestManager->OnDebugSetEndTime(end); });
}

void FactionManager_r47::ShowQueueToast() { GroupFactionQuestManager->ShowQueueToast(); }

static constexpr const char* kSoloReset = "RESET_AT";
int64_t FactionManager_r47::GetSoloQuestReset() const { return Value(Preferences::GetText(kSoloReset, "0")).To<int64_t>(); }
void FactionManager_r47::SetSoloQuestReset(int64_t time) { Preferences::SetText(kSoloReset, std::to_string(time)); }
