/*
 * Keeps the feud's tray in the arena up to date and leads from it to the feud's other screens.
 * Once enabled, it runs PopulateFF every second, which places the tray, checks the lock, and then
 * fills the texts, the two teams and the ranks from the FactionFeudManager. Clicks choose a route
 * from the display mode or open the leaderboard, the prizes or the team panel. The last part runs
 * the badge for a finished feud, which compares the previous feud's id with the one saved in the
 * preferences.
 */
#include "factions/feud/FactionFeudUIController_r47.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventsFactionFeudSection.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FeudPrizes.h"
#include "factions/feud/FeudWays.h"
#include "factions/home/FactionBadgeType.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionFeudUIController_r47)
{
    FIELDS(open, versus, lock, ranks, prizesButton, allyName, oppName, state, feudName, timer, goText, lockText, ranksTitle)
    FIELDS(allyIcon, oppIcon, rankRows, ownMarks, places, names, scores)
    OPTIONAL_FIELDS(teamButton, teamPanel)
    BUTTONS(OnClickTray, OnClickLeaderboard, OnClickPrizes, OnClickTeam)
}

using Tray = FactionFeudUIController_r47;
using Feuds = FactionFeudManager;
// Preference key for the id of the last finished feud whose results were seen. HasNewResults reads
// it and MarkFeudsSeen writes it; under another key, seen results would count as new again.
static constexpr std::string_view kLastFinished = "LAST_FINISHED_FEUD";

void Tray::OnEnabled() { EverySecond(this, &Tray::PopulateFF); }

// It opens with the league.
bool Tray::ShowLock()
{
    const bool isLocked = !PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionFeud);
    Switch(lock, isLocked);
    Switch(open, !isLocked);
    if (isLocked) lockText->SetText(PlayerLeagueManager::WhenOpens(FeatureGating::FactionFeud));
    return isLocked;
}

// Above the invasion, unless that is on.
static void TakePlaceInArena(SceneObject& tray)
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    // Place 0 is the top, so an active invasion keeps it and the tray takes place 1.
    const int place = invasions && invasions->isInvasionActive() ? 1 : 0;
    // This runs every second, so the order is touched only when it is wrong.
    if (tray.GetSiblingIndex() != place) tray.SetSiblingIndex(place);
}

// Records and times change while one looks on.
void Tray::PopulateFF()
{
    const Ref<Feuds>& feuds = Feuds::Instance();
    TakePlaceInArena(GetObject());
    // ShowLock stands last because it also switches panels, which should happen only with a
    // manager and a faction. ShowTeams relies on this line, too: it uses the manager and
    // PlayerAlliance without checking them.
    if (!feuds || !AllianceManager::IsInFaction() || ShowLock()) return;
    const DisplayMode mode = EventsFactionFeudSection::GetDisplayMode();
    const bool isComing = mode == DisplayMode::COMING_SOON || mode == DisplayMode::STARTING_SOON, isOver = mode == DisplayMode::OVER;
    const Ptr<FactionFeudData> feud = FeudPrizes::ShownFeud();
    // The first match wins: over, then coming, then brawling, and active for the rest.
    state->SetText(ZQXLocalization::Get(isOver                ? "!!R42_FACTIONFEUD_ENDED"
                                        : isComing            ? "!!R42_FACTIONFEUD_COMING_SOON"
                                        : feuds->IsBrawling() ? "!!R42_FACTIONFEUD_BRAWL"
                                                              : "!!R42_FACTIONFEUD_ACTIVE"));
    const std::string name = feud ? ZQXLocalization::Get(feud->Name) : ZQXLocalization::Get("!!FACTION FEUD TITLE");
    // The text for a previous feud needs a feud to name, so without one the general title stays.
    feudName->SetText(isOver && feud ? ZQXLocalization::Fill("!!FACTION_ARENA_PREVIOUS_FEUD_NAME", name) : name);
    // Counts to the start of a coming feud and otherwise to the end. With a start at 10000 and the
    // time at 6400, 3600 seconds are left; without a feud it is 0.
    const int64_t left = feud ? (isComing ? feud->startTime : feud->endTime) - TFUtils::EpochTime() : 0;
    // The time left can drop below 0 before the display mode changes, so it is held at 0.
    timer->SetText(isOver ? ZQXLocalization::Get("!!FACTION_ARENA_ENDED")
                          : ZQXLocalization::Get(isComing ? "!!FACTION_ARENA_TIMER_TITLE_STARTS" : "!!FACTION_ARENA_TIMER_TITLE_ENDS") +
                                " " + PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(left, 0)));
    goText->SetText(ZQXLocalization::Get(isOver ? "!!FACTION_ARENA_VIEW_RESULTS" : "!!FACTION_ARENA_VIEW_FEUD"));
    Switch(prizesButton, bool(feud));
    const bool hasTeam = teamPanel && (feuds->curState() == Feuds::Active || feuds->curState() == Feuds::Searching);
    Switch(teamButton, hasTeam);
    // The panel is only closed here, never opened; otherwise the next second would undo what the
    // player chose with OnClickTeam.
    if (!hasTeam) Switch(teamPanel, false);
    ShowTeams();
    ShowRanks();
}

void Tray::ShowTeams()
{
    const Ptr<FactionFeudMatchup>& others = Feuds::Instance()->curOpponentMatchup;
    allyName->SetText(Text::Literal(AllianceManager::Instance()->PlayerAlliance->Name));
    // Without a sprite the icon keeps the one it has.
    if (const Ptr<Sprite> emblem = AllianceLogoDataManager::GetSelfSprite()) allyIcon->SetSprite(emblem);
    Switch(oppIcon, bool(others));
    oppName->SetText(others ? Text::Literal(others->factionName) : ZQXLocalization::Get("!!FF_OPP_UNKNOWN"));
    if (others && !others->factionLogo.empty()) oppIcon->SetSprite(AllianceLogoDataManager::GetSprite(others->factionLogo));
}

// The best three, and below them the player's own faction when it isn't among them. Right after the start nobody has scored.
void Tray::ShowRanks()
{
    const Feuds& feuds = *Feuds::Instance();
    const int ownRank = FeudPrizes::OwnRank();
    List<Ptr<FactionFeudLeaderboardEntryData>> rows;
    // Takes rows from the head of the board, which therefore has to be sorted by rank, and skips
    // those without points.
    for (const auto& row : feuds.curFactionFeudLeaderBoard)
        if (rows.Count() < 3 && row->score > 0) rows.Add(row);
    // With three rows and own rank 7, the own faction becomes the fourth row; at rank 2 it is
    // already among them. With an empty list nothing is added, so the ranks stay hidden.
    if (!rows.empty() && feuds.curFactionFeudLeaderboardUserEntry && ownRank > rows.Count())
        rows.Add(feuds.curFactionFeudLeaderboardUserEntry);
    Switch(ranks, !rows.empty());
    // Before a feud has started, the board still holds the results of the last one, and the title
    // says so.
    const bool isLastFeud = feuds.curState() == Feuds::Inactive || feuds.curState() == Feuds::Upcoming;
    ranksTitle->SetText(ZQXLocalization::Get(isLastFeud ? "!!FACTION_ARENA_PREVIOUS_RESULTS" : "!!FACTION_ARENA_TOP_FACTIONS"));
    // Walks the template's rows, not the entries, so that unused rows are hidden. The lists
    // places, names, scores and ownMarks run parallel to rankRows and need at least as many parts.
    for (int i = 0; i < rankRows.Count(); ++i) {
        const Ptr<FactionFeudLeaderboardEntryData> row = i < rows.Count() ? rows[size_t(i)] : nullptr;
        Switch(rankRows[size_t(i)], bool(row));
        if (!row) continue;
        // The added row is known by being the same object as the user entry. At index 3 with own
        // rank 7 it shows 7, while the others show their index plus 1.
        const int rank = row == feuds.curFactionFeudLeaderboardUserEntry ? ownRank : i + 1;
        places[size_t(i)]->SetText(Grouped(rank));
        names[size_t(i)]->SetText(Text::Literal(row->name));
        scores[size_t(i)]->SetText(ZQXLocalization::GetFormattedNumber(row->score));
        // Comparing ranks also marks the own faction when it came from the board itself.
        Switch(ownMarks[size_t(i)], rank == ownRank);
    }
}

// ---- Ways on

std::string Tray::GetCurrentRouteFromDisplayMode() const
{
    const Feuds& feuds = *Feuds::Instance();
    switch (EventsFactionFeudSection::GetDisplayMode()) {
    case DisplayMode::COMING_SOON:
    case DisplayMode::OVER: return "leaderboard";
    case DisplayMode::IN_PROGRESS: return "selectopponent";
    case DisplayMode::SEARCHING: return {};
    default:
        // Reached by the modes not listed above, STARTING_SOON among them. A roster with talent
        // needs no setup, so the route is empty; without one it leads to the team setup, unless
        // that tutorial block is active.
        if (feuds.curPlayerRoster && feuds.curPlayerRoster->totalTalent > 0) return {};
        return TutorialController::HasInstance() && TutorialController::Instance()->IsBlockActive("FactionR23_Arena") ? "" : "teamsetup";
    }
}

void Tray::OnClickTray() { FeudWays::Enter(GetCurrentRouteFromDisplayMode()); }
void Tray::OnClickLeaderboard() { Feuds::Instance()->DisplayFactionFeudLeaderboardScreen(); }
void Tray::OnClickPrizes() { FeudWays::ShowPrizes(); }
void Tray::OnClickTeam()
{
    if (!teamPanel) return;
    // Set at each click, because PopulateFF may have moved the tray since the panel was last
    // opened.
    teamPanel->SetSiblingIndex(GetObject().GetSiblingIndex() + 1);
    teamPanel->SetActive(!teamPanel->IsActiveItself());
}

// ---- The mark of a feud that has ended

bool Tray::HasNewResults()
{
    const Ref<Feuds>& feuds = Feuds::Instance();
    // Results are new when a previous feud exists, its id isn't the saved one, and the player's
    // league has opened feuds.
    return feuds && feuds->prevFactionFeud && feuds->prevFactionFeud->ID != Preferences::GetText(kLastFinished) &&
           PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionFeud);
}
void Tray::TellOfResults()
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    const std::string mark(NameOf(FactionBadgeType::FeudEnded));
    // Stops when the badge already shows the right state, so listeners hear only of real changes.
    if (!badges || badges->GetBadgeState(BadgeGroup::Faction, mark) == HasNewResults()) return;
    badges->SetBadgeState(BadgeGroup::Faction, mark, HasNewResults());
    badges->FactionBottomBadgeChildChanged();
}
void Tray::MarkFeudsSeen()
{
    const Ref<Feuds>& feuds = Feuds::Instance();
    // Must come before TellOfResults: once the id is saved, HasNewResults gives false and the
    // badge is cleared.
    if (feuds && feuds->prevFactionFeud) Preferences::SetText(kLastFinished, feuds->prevFactionFeud->ID);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    TellOfResults();
    // From here on it is about the current feud, whose own badge is dealt with only while it is
    // showing.
    if (!feuds || !feuds->curFactionFeud || !badges->CheckFactionFeudComingBadge()) return;
    badges->SaveLastFF(feuds->curFactionFeud->ID); // the dot on the home's events goes, too
    badges->DispatchFactionFeudComingBadgeEvent();
    badges->DispatchEventBadgeChanged(int(EventTarget::AllEvents));
}
