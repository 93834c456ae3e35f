#include "events/hubs/EventsFactionFeudSection.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Text.h"
#include "events/hubs/HubRules.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(EventsFactionFeudSection) { FIELDS(factionFeudItemPrefab) }
DESCRIBE(EventsFactionFeudItem)
{
    FIELDS(txtScore, scoreField)
    BUTTONS(OnTap)
}

static const FactionFeudManager* Feuds() { return FactionFeudManager::HasInstance() ? FactionFeudManager::Instance().get() : nullptr; }

void EventsFactionFeudSection::Populate()
{
    Empty();
    const Ptr<FactionFeudData> feud = Feuds() ? Feuds()->curFactionFeud : nullptr;
    const bool isCurrent = feud && TFUtils::EpochTime() < feud->endTime;
    if (isCurrent && AllianceManager::IsInFaction() && HubRules::IsAnnounced(FeatureGating::FactionFeud)) {
        const Ref<EventsFactionFeudItem> tile = AddTile<EventsFactionFeudItem>(factionFeudItemPrefab);
        tile->onTurned = Bind(this, &EventsFactionFeudSection::OnFocusScreen);
        tile->Populate(*feud);
    }
    ShowIfFilled();
}

// The player may have joined a brawl meanwhile, or left his faction; or the feud is over.
void EventsFactionFeudSection::OnFocusScreen()
{
    const bool wasEmpty = IsEmpty();
    Populate();
    if (IsEmpty() != wasEmpty) onTileLeft();
}

DisplayMode EventsFactionFeudSection::GetDisplayMode()
{
    const FactionFeudManager* feuds = Feuds();
    if (!feuds || !feuds->curFactionFeud) return DisplayMode::OVER;
    const FactionFeudData& feud = *feuds->curFactionFeud;
    switch (feuds->curState()) {
    case FactionFeudManager::Upcoming:
        if (TFUtils::EpochTime() < feud.priorTime) return DisplayMode::COMING_SOON;
        return TFUtils::EpochTime() < feud.startTime ? DisplayMode::STARTING_SOON : DisplayMode::LIVE;
    case FactionFeudManager::Searching: return DisplayMode::SEARCHING;
    case FactionFeudManager::Active:
    case FactionFeudManager::Brawling: return feuds->curOpponentMatchup ? DisplayMode::IN_PROGRESS : DisplayMode::LIVE;
    default: return DisplayMode::OVER;
    }
}

static std::string StatusOf(DisplayMode mode)
{
    const char *color = "@amber", *key = "!!R42_FACTIONFEUD_BRAWL";
    if (mode == DisplayMode::COMING_SOON || mode == DisplayMode::OVER) color = "@faint", key = "!!R42_FACTIONFEUD_ENDED";
    else if (mode == DisplayMode::STARTING_SOON) color = "@sky", key = "!!R42_FACTIONFEUD_COMING_SOON";
    else if (!Feuds()->IsBrawling()) color = "@mint", key = "!!R42_FACTIONFEUD_ACTIVE";
    return "<color=" + std::string(color) + ">" + ZQXLocalization::Get(key) + "</color>";
}

// In the present brawl, or else in the ranking.
static int64_t ScoreOfFaction()
{
    if (Feuds()->curAllianceMatchup) return Feuds()->curAllianceMatchup->GetTotalCurrentBrawlScore();
    const Ptr<FactionFeudLeaderboardEntryData> own = Feuds()->curFactionFeudLeaderBoard.Find(
        [rank = Feuds()->GetMyFactionRank()](const Ptr<FactionFeudLeaderboardEntryData>& row) { return row->rank == rank; });
    return own ? own->score : 0;
}

void EventsFactionFeudItem::Populate(const FactionFeudData& feud)
{
    Write(txtTitle, StatusOf(EventsFactionFeudSection::GetDisplayMode()));
    ShowPicture(feud.banner.empty() ? MiscParams::Instance().FactionFeudBanner : feud.banner);
    PopulateEffect(feud.Vfx, tourImage);
    const int64_t untilStart = feud.startTime - TFUtils::EpochTime(), untilEnd = feud.endTime - TFUtils::EpochTime();
    ShowTime(untilStart > 0 ? untilStart : untilEnd, onTurned);
    ShowContests(feud.RBEIds);
    Switch(scoreField, untilStart <= 0);
    Write(txtScore, ZQXLocalization::GetFormattedNumber(ScoreOfFaction()));
    OnFocusScreen();
}

void EventsFactionFeudItem::OnFocusScreen()
{
    ShowLeagueLock(!PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionFeud),
        PlayerLeagueManager::GetFeatureUnlockLevel(FeatureGating::FactionFeud));
    ShowContestSuperstars({Feuds()->curFactionFeud.get()});
    const DisplayMode mode = EventsFactionFeudSection::GetDisplayMode();
    const bool isOn = mode == DisplayMode::LIVE || mode == DisplayMode::SEARCHING || mode == DisplayMode::IN_PROGRESS;
    Switch(badgeObj, !IsLocked() && isOn && HubRules::TakeBadge(HomeHubType::Events, Feuds()->curFactionFeud->ID));
}

void EventsFactionFeudItem::OnTap()
{
    const Ref<DeepLinkManager> links = DeepLinkManager::Instance();
    if (RefusesTap() || !links) return;
    links->ClearTransition();
    links->HandleOnDeepLinkRequested("larkspur://dat.Action.factionwar");
}
