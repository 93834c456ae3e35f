#include "factions/boss/FBQOLManager_R55.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossReports.h"
#include "factions/boss/FactionBossRequests.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/PersonalQoLMilestoneData.h"
#include "factions/FactionEvents.h"
#include "net/Granted.h"
#include "ui/popups/UIToolTipController.h"

static const OnReload s_forgetMilestones([] { FBQOLManager_R55::Instance() = FBQOLManager_R55(); });

// ---- Benefits

FBQOLManager_R55::Benefits FBQOLManager_R55::GetDataBoostQOlByType(FactionBenefitBoost type) const
{
    Benefits found = BoostQOL;
    found.RemoveIf([type](const Ptr<FactionQoLBenefitData>& one) { return one->BenefitType != type; });
    return found;
}
static float SumOf(const FBQOLManager_R55::Benefits& benefits)
{
    float sum = 0;
    for (const Ptr<FactionQoLBenefitData>& benefit : benefits) sum += benefit->BenefitValue;
    return sum;
}
float FBQOLManager_R55::GetSumOf(FactionBenefitBoost type) const { return SumOf(GetDataBoostQOlByType(type)); }

void FBQOLManager_R55::PopulateQOLBoost(const List<std::string>& ids)
{
    BoostQOL.clear();
    for (const std::string& id : ids)
        if (const Ptr<FactionQoLBenefitData> row = FactionQoLBenefitDataManager::Instance().GetData(id)) BoostQOL.Add(row);
}

void FBQOLManager_R55::ShowToolTipQoL(const Ref<SceneObject>& icon, const Benefits& benefits)
{
    if (!benefits.empty()) UIToolTipController::Instance()->Show(icon, {}, ZQXLocalization::Fill(benefits[0]->Desc, SumOf(benefits) * 100));
}

// ---- Milestones

static Ptr<BossEventData> RunningEvent()
{
    return BossEventManager::HasInstance() ? BossEventManager::Instance()->currentBossEvent : nullptr;
}

template <class Way, class Row, class Reward>
static std::optional<Way> MakeWay(const Ptr<Row>& row, int point, const List<int>& points, const List<Reward>& rewards)
{
    if (!row || points.empty()) return std::nullopt;
    Way way{.form = row, .currentPoint = std::min(point, points.back()), .maxProgressPoint = points.back()};
    for (size_t i = 0; i < points.size(); ++i) way.milestoneData.Add({points[i], i < rewards.size() ? rewards[i] : Reward()});
    return way;
}

std::optional<PersonalQOLMilestone> FBQOLManager_R55::GetPersonalMilestone() const
{
    const Ptr<BossEventData> event = RunningEvent();
    const auto row = event ? PersonalQoLMilestoneDataManager::Instance().GetData(event->PersonalQOLID) : nullptr;
    if (!row) return std::nullopt;
    return MakeWay<PersonalQOLMilestone>(row, CurrentPersonalPoint, row->Conditions, row->MilestonePoint);
}
std::optional<GroupQOLMilestone> FBQOLManager_R55::GetFactionMilestone() const
{
    const auto row = RunningEvent() ? FactionQoLMilestoneDataManager::Instance().GetData(FactionQoLMilestoneId) : nullptr;
    if (!row) return std::nullopt;
    return MakeWay<GroupQOLMilestone>(row, CurrentFactionPoint, row->MilestonePoint, row->MilestoneRewards);
}

void FBQOLManager_R55::AskOnce()
{
    const Ptr<BossEventData> event = RunningEvent();
    if (!event) return;
    const std::string asked = event->ID + "/" + FBLobbyManager_R53::factionID();
    if (std::exchange(m_askedFor, asked) == asked) return;
    CurrentPersonalPoint = CurrentFactionPoint = 0; // those of the event or the faction before
    PlayerInfoScript::State().LastPersonalPointQOL = PlayerInfoScript::State().LastFactionPointQOL = 0;
    Multiplayer::GetFactionBossQoL(event->ID)->IfLost([this](bool) { m_askedFor.clear(); })->Execute();
}

// ---- Messages

// A number that comes as a text; empty when there is none.
static std::optional<int> NextPoint(MessageCursor& data)
{
    if (!data.MoveNext()) return std::nullopt;
    const std::string text = data.Current().To<std::string>();
    return text.empty() ? std::nullopt : std::optional(TFUtils::LoadInt(text, 0));
}

static void OnPersonalMilestone(MessageCursor data)
{
    FBQOLManager_R55& milestones = FBQOLManager_R55::Instance();
    if (const std::optional<int> battles = NextPoint(data)) {
        milestones.CurrentPersonalPoint = *battles;
        milestones.deltaFactionStar = LKAnalyticsManager::TrackFactionBossQolPersonalProgress();
    }
    ICMultiplayerEvent::OnGetQOLPersonal();
}
static void OnFactionMilestone(MessageCursor data)
{
    FBQOLManager_R55& milestones = FBQOLManager_R55::Instance();
    data.MoveNext();
    if (const std::optional<int> stars = NextPoint(data)) {
        const int before = std::exchange(milestones.CurrentFactionPoint, *stars);
        const bool isOwn = data.MoveNext() && Split(data.Current().To<std::string>(), ',').Contains(PlayerInfoScript::Player().ID);
        if (isOwn) LKAnalyticsManager::TrackFactionBossQolFactionProgress(before, milestones.deltaFactionStar);
    }
    ICMultiplayerEvent::OnGetQOLFaction();
    milestones.deltaFactionStar = 0;
}

static void OnMilestones(MessageCursor data)
{
    FBQOLManager_R55& milestones = FBQOLManager_R55::Instance();
    if (!data.Current().IsMap()) return;
    if (const Value personal = TFUtils::TryLoadDict(data.Current(), "personal_qol_progress"); personal.IsMap()) {
        milestones.CurrentPersonalPoint = TFUtils::LoadInt(personal, "boss_battle_number", 0);
        PlayerInfoScript::State().LastPersonalPointQOL = milestones.CurrentPersonalPoint; // fought before: no news
        ICMultiplayerEvent::OnGetQOLPersonal();
    }
    const Value faction = TFUtils::TryLoadDict(data.Current(), "faction_qol_progress");
    if (!faction.IsMap()) return;
    if (const std::string id = TFUtils::LoadString(faction, "faction_qol_milestone_id", ""); !id.empty())
        milestones.FactionQoLMilestoneId = id;
    milestones.CurrentFactionPoint = TFUtils::LoadInt(faction, "fbs", 0);
    ICMultiplayerEvent::OnGetQOLFaction();
}

static const bool s_addedMilestones = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GET_PERSONAL_MILESTONE_QOL, Granted(OnPersonalMilestone));
    hub.On(ICMPMessageType::GET_FACTION_MILESTONE_QOL, Granted(OnFactionMilestone));
    hub.On(ICMPMessageType::GET_FACTION_QOL, Granted(OnMilestones));
});
