#include "events/hubs/EventsShowdownTourScript_r42.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "events/hubs/HubRules.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(EventsShowdownTourScript_r42)
{
    FIELDS(txtTourProgress, txtNotoriety, reqNotMet, fillProgressImage, notorietySection, vscSection)
    BUTTONS(OnClickShowdownTour)
}

void EventsShowdownTourScript_r42::Populate(const Ptr<VersusTourneyItemData>& tournament, HomeHubType hub)
{
    GetObject().SetName(tournament->ID);
    versusData = tournament;
    m_hub = hub;
    Write(txtTitle, ZQXLocalization::Get(tournament->DisplayName));
    ShowPicture(tournament->BannerTexture);
    PopulateEffect(tournament->Vfx, tourImage);
    ShowContests(tournament->RBEIds);
    Begin();
}

// Those of the career come again each week, and wait for it in their place.
void EventsShowdownTourScript_r42::Begin()
{
    const Callback<> again = Bind(this, &EventsShowdownTourScript_r42::Begin);
    const bool isOn = versusData->IsActive(), stays = !isOn || m_hub == HomeHubType::Career;
    if (!isOn && versusData->isTournamentEnded()) return Hide(); // that was its last week
    const double left = !isOn                     ? versusData->GetSecondsUntilTournamentStart()
                        : versusData->IsShowTimer ? versusData->GetSecondsUntilTournamentEnd()
                                                  : 0;
    ShowTime(int64_t(std::ceil(left)), stays ? again : nullptr);
    OnFocusScreen();
}

// A player who has not fought there yet has none, and a locked tile has no room for it.
void EventsShowdownTourScript_r42::ShowRecord()
{
    const auto isHere = [&](const Ptr<LKTournamentPlayerData>& one) { return one->tourneyID == versusData->ID; };
    const Ptr<LKTournamentPlayerData> record = IsLocked() ? nullptr : ICMultiplayer::tournamentPlayerDataList.Find(isHere);
    Switch(notorietySection, bool(record));
    Switch(reqNotMet, !record && !IsLocked());
    if (!record) return Switch(vscSection, false);

    Write(txtNotoriety, Grouped(record->elo));
    VersusLeagueDataManager_R36& leagues = VersusLeagueDataManager_R36::Instance();
    Ptr<VersusLeagueData> league = leagues.GetLeagueDataBaseOnID(versusData->LeagueConfigurationID, record->LeagueID());
    if (!league) league = leagues.LeagueDefault();
    const int limit = league ? league->VSCLimitPerPeriod : 0, earned = std::min(record->earnedVersusCoins, limit);
    Switch(vscSection, limit > 0);
    if (limit <= 0) return;
    Write(txtTourProgress, Format("{0}/{1}", Grouped(earned), Grouped(limit)));
    fillProgressImage->SetFillAmount(float(earned) / float(limit));
}

void EventsShowdownTourScript_r42::CheckLock()
{
    const FeatureGating feature = HubRules::ShowdownOf(m_hub);
    if (!versusData->IsActive()) return ShowLock(true, ZQXLocalization::Get("!!R36_PVP_PVP_INACTIVE_TOURNEY_COMING_SOON"));
    ShowLeagueLock(!PlayerInfoScript::League().IsFeatureUnlocked(feature), PlayerLeagueManager::GetFeatureUnlockLevel(feature));
}

void EventsShowdownTourScript_r42::CheckBadgeState()
{
    Switch(badgeObj, !IsLocked() && HubRules::TakeBadge(m_hub, versusData->GetBadgeResetID()));
}

void EventsShowdownTourScript_r42::OnFocusScreen()
{
    CheckLock();
    ShowRecord();
    constexpr float kOpen = 244, kLocked = 124; // quiet until it can be entered
    if (const Ref<LayoutElement> height = GetComponent<LayoutElement>()) height->SetMinHeight(IsLocked() ? kLocked : kOpen);
    ShowContestSuperstars({versusData.get()});
    CheckBadgeState();
}

void EventsShowdownTourScript_r42::OnClickShowdownTour()
{
    CheckLock(); // it may have ended meanwhile
    if (!RefusesTap())
        UIManager::Instance()->QueuePush("frontEnd_versus_hub_r36", New<ScreenInfo>(ScreenInfo{{"VersusTourney", versusData}}));
}
