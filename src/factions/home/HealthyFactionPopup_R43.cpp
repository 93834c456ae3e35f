#include "factions/home/HealthyFactionPopup_R43.h"

#include "app/home/MenuType.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "engine/core/Value.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "events/contests/ContestPictures.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "factions/FactionReports.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceManager.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "net/ICMPMessageType.h"
#include "net/LarkspurErrorCode.h"
#include "net/RequestBuilder.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Popup = HealthyFactionPopup_R43;

static constexpr const char *kPopup = "frontEnd_HealthyFactionPopup_r43", *kContest = "RBE_EVENT_FACTION",
                            *kLastTime = "lastTimeShowHealthyFactionPopup";

DESCRIBE(HealthyFactionPopup_R43)
{
    TEMPLATE("Prefabs/frontEnd_HealthyFactionPopup_r43");
    FIELDS(title, messageText, bannerImage, rootReward, rewardTile, rewardGroup)
    BUTTONS(OpenHealthyFactionView, OpenQuickJoin)
}

static const char* TitleKey() { return AllianceManager::IsInFaction() ? "!!R433_UNHEALTHY_FACTION_TITLE" : "!!R433_JOIN_FACTION_TITLE"; }
static void ReportHealthy(const std::string& action, const std::string& previousScreen, const std::string& button)
{
    const std::string contests = ScreenFacts::FindByMenu(MenuType::RBEEvent);
    LKAnalyticsManager::Report(
        "user_interface", {{"interaction_type", action}, {"interaction_name", TitleKey()}, {"screen_name", contests},
                              {"screen_id", contests}, {"previous_screen_name", previousScreen}, {"previous_screen_id", previousScreen},
                              {"button_name", button}, {"button_id", button}});
}

// ---- When

static bool IsRested()
{
    constexpr double kTicksPerSecond = 1e7;
    const int64_t last = Value(Preferences::GetText(kLastTime, "0")).To<int64_t>();
    return double(DateTime::UtcNow().ToFileTime() - last) / kTicksPerSecond >= MiscParams::Instance().HealthyFactionPopupCooldownTimer;
}

void Popup::ShowIfDue()
{
    const Ref<SpindleStartUpScene>& start = SpindleStartUpScene::Instance();
    const Ptr<SCSUserAttributes> segment =
        SpindleSessionManager::HasInstance() ? SpindleSessionManager::Instance()->SCSUserAttributes : nullptr;
    if (!start || start->wasShowHealthyFactionPopup || !segment || !segment->isShowHealthyFactionPopup || !IsRested()) return;
    List<Ptr<RBEEventData>> contests = RBEManager::Instance()->lastRBEEvents;
    contests.RemoveIf([](const Ptr<RBEEventData>& contest) { return contest->EventType != RBEEventType::Faction; });
    if (contests.empty()) return;
    start->wasShowHealthyFactionPopup = true;
    UIManager::Instance()->QueuePush(kPopup, New<ScreenInfo>(ScreenInfo{{kContest, contests[size_t(Random::Below(contests.Count()))]}}));
}

// ---- The popup

Routine Popup::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool isMember = AllianceManager::IsInFaction();
    const Ptr<RBEEventData> contest = info ? info->TryGet<Ptr<RBEEventData>>(kContest) : nullptr;
    m_isLeaving = false;
    Switch(rewardGroup, false);
    Write(title, ZQXLocalization::Get(TitleKey()));
    Write(messageText, ZQXLocalization::Get(isMember ? "!!R433_UNHEALTHY_FACTION_MESSAGE" : "!!R433_JOIN_HEALTHY_FACTION_MESSAGE"));
    ShowBanner(isMember ? contest : nullptr);
    if (isMember && contest) PopulateEventReward(contest);
    Preferences::SetText(kLastTime, std::to_string(DateTime::Now().ToFileTime()));
    Preferences::Save();
    ReportHealthy("impression", "Home", "null");
    co_await UIScreen::PushRoutine(info);
}

void Popup::ShowBanner(const Ptr<RBEEventData>& contest)
{
    if (!m_usualBanner) m_usualBanner = bannerImage->GetSprite();
    const std::string& other = MiscParams::Instance().HealthyFactionPopup_NoFactionBanner;
    const std::string banner = contest ? contest->EventHubBannerTexture : other == "Default" ? "" : other;
    if (!ContestPictures::Load(banner, bannerImage)) bannerImage->SetSprite(m_usualBanner);
}

// What the last milestone pays.
void Popup::PopulateEventReward(const Ptr<RBEEventData>& contest)
{
    Empty(rootReward);
    const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(contest->ID);
    const List<Ptr<RBEMilestoneEntry>> steps = progress ? progress->GetMileStoneEntries() : List<Ptr<RBEMilestoneEntry>>();
    if (steps.empty()) return;
    Switch(rewardGroup, true); // tiles are found only where all is on
    for (const Ptr<RewardEntry>& reward : steps.back()->RewardEntries()) {
        const Ref<RewardTileScript> tile = Instantiate(rewardTile, rootReward)->GetComponentBelow<RewardTileScript>();
        tile->Populate(reward, {.rootScale = 0.75f}); // as its small frame
        tile->OnTap = Bind(&*tile, [](RewardTileScript& self, const Ptr<RewardEntry>& entry) {
            ReportHealthy("click", "null", entry->ItemRewarded ? entry->ItemRewarded->GetItemID() : "null");
            self.OnClickDefault(entry);
        });
    }
}

void Popup::Back()
{
    ReportHealthy("click", "null", "Close");
    UIScreen::Back();
}

// ---- The ways out. The faction's quests tell whether the player still is in one.

void Popup::Leave(bool joinsQuickly)
{
    if (std::exchange(m_isLeaving, true)) return;
    ReportHealthy("click", "null", "!!R433_VIEW_HEALTHY_FACTIONS");
    const Ptr<TFServerOp> request = Multiplayer::GetFactionQuests(
        Bind(this, [joinsQuickly](Popup& self, bool isGranted, const Value&) { self.OnAnswered(isGranted, joinsQuickly); }));
    Multiplayer::ExecuteWithBlocking(ICMPMessageType::GET_FACTION_QUESTS_RESPONSE, request->AlsoIfLost());
}

void Popup::OnAnswered(bool isGranted, bool joinsQuickly)
{
    m_isLeaving = false;
    const Ref<FactionManager_r47>& factions = FactionManager_r47::Instance();
    if (!isGranted && factions->GetFactionQuestErrorCode != int(LarkspurErrorCode::SYNDICATENOTFOUND)) return;
    FactionManager::MakeInstance();
    factions->QuickJoinImmediately = joinsQuickly;
    CloseScreen();
    UIManager::Instance()->QueuePush(
        AllianceManager::IsInFaction() ? "frontEnd_allianceSearch" : "frontEnd_allianceNoAlliance", New<ScreenInfo>());
}
