// FactionFeudController: what its parts show.
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudBrawlTileScript.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudMemberLineupTileScript.h"
#include "factions/feud/FeudPrizes.h"
#include "factions/members/AllianceLogoData.h"
#include "ui/TemplateParts.h"

using Feuds = FactionFeudManager;

static int MembersPerTeam()
{
    const Ptr<FactionFeudData>& feud = Feuds::Instance()->curFactionFeud;
    return feud ? std::clamp(feud->maxMember, 1, 10) : 5;
}

bool FactionFeudController::HasLineUp() const
{
    const Ptr<FactionFeudMember>& lineUp = Feuds::Instance()->curPlayerRoster;
    return lineUp && lineUp->totalTalent > 0;
}

void FactionFeudController::ShowParts()
{
    const Feuds& feuds = *Feuds::Instance();
    const bool isBrawl = feuds.IsBrawling() && feuds.curAllianceMatchup && feuds.curOpponentMatchup;
    Switch(front, !isBrawl);
    Switch(banner, !isBrawl);
    Switch(brawlTileParent, isBrawl);
    ShowButtons();
    if (isBrawl) return ShowBrawlTile();
    if (brawlTile) DestroySoon(&brawlTile->GetObject());
    brawlTile = nullptr;

    Write(val_FeudTitle, feuds.curFactionFeud ? ZQXLocalization::Get(feuds.curFactionFeud->Name) : "");
    Write(val_MainInfo, DescribeSituation());
    if (const Ptr<Sprite> emblem = AllianceLogoDataManager::GetSelfSprite()) PendingFactionImage->SetSprite(emblem);
    Write(val_FactionWarScore,
        ZQXLocalization::GetFormattedNumber(feuds.curAllianceMatchup ? feuds.curAllianceMatchup->factionWarScore : feuds.warScoreFaction));
    PopulateTopFactions();
    const bool isAlone = currentDisplayMode == DisplayMode::PendingUnjoined && HasLineUp();
    Switch(ownLineUpRoot, isAlone);
    if (isAlone) ownLineUp->Populate(feuds.curPlayerRoster, {.showsStats = true, .isJoined = false});
    RedrawPendingTiles();
    ShowTime();
}

// Only what can be done now.
void FactionFeudController::ShowButtons()
{
    using enum DisplayMode;
    const bool isActive = Feuds::Instance()->curState() == Feuds::Active;
    const bool isBrawl = currentDisplayMode == BrawlingClaimedOpp || currentDisplayMode == BrawlingNoOpp;
    const Feuds& feuds = *Feuds::Instance();
    const bool isBeaten = Feuds::CheckIfDefeated(feuds.curPlayerRoster), hasClaim = currentDisplayMode == BrawlingClaimedOpp;
    Switch(fightButton, isBrawl && CheckIfJoined() && (isBeaten || hasClaim || feuds.CheckIfOppsToClaim()));
    Write(val_Fight, ZQXLocalization::Get(isBeaten ? "!!FF_BUTTON_HEAL" : "!!FF_BUTTON_FIGHT"));
    Switch(scoresButton, isBrawl);
    Switch(ranksButton, isBrawl);
    Switch(chatButton, isBrawl || currentDisplayMode == PendingSearching);
    Switch(lineUpButton, !isBrawl);
    Switch(joinButton, isActive && currentDisplayMode == PendingUnjoined && HasLineUp());
    Switch(leaveButton, isActive && currentDisplayMode == PendingJoined);
}

std::string FactionFeudController::DescribeSituation() const
{
    const Feuds& feuds = *Feuds::Instance();
    if (!feuds.curFactionFeud) return {};
    if (currentDisplayMode == DisplayMode::PendingSearching)
        return ZQXLocalization::Fill("!!FF_INFOBOX_SEARCHING", PlayerInfoScript::BuildSeasonDaysString(feuds.searchElapsedTime()));
    if (currentDisplayMode == DisplayMode::PendingJoined) return ZQXLocalization::Fill("!!FF_INFOBOX_WAITING", MembersPerTeam());
    if (!HasLineUp()) return ZQXLocalization::Fill("!!FF_INFOBOX_WAITING_NEW", MembersPerTeam());
    return ZQXLocalization::Get(feuds.curState() == Feuds::Upcoming ? "!!FF_INFOBOX_UPCOMING" : "!!FF_INFOBOX_LINEUP_READY");
}

// ---- The four best factions. The player's own takes the last line if it stands further down.

void FactionFeudController::PopulateTopFactions()
{
    const Feuds& feuds = *Feuds::Instance();
    List<Ptr<FactionFeudLeaderboardEntryData>> best;
    if (feuds.curState() != Feuds::Upcoming)
        for (const auto& row : feuds.curFactionFeudLeaderBoard)
            if (best.Count() < topFactionRows.Count() && row->score > 0) best.Add(row);
    const int ownRank = FeudPrizes::OwnRank();
    const Ptr<FactionFeudLeaderboardEntryData>& own = feuds.curFactionFeudLeaderboardUserEntry;
    if (!best.empty() && own && ownRank > best.Count()) best.back() = own;
    Switch(rankRows, !best.empty());
    Switch(noRanks, best.empty());
    for (int i = 0; i < topFactionRows.Count(); ++i) {
        const Ptr<FactionFeudLeaderboardEntryData> row = i < best.Count() ? best[size_t(i)] : nullptr;
        Switch(topFactionRows[size_t(i)], bool(row));
        if (!row) continue;
        const int rank = row == own ? ownRank : i + 1;
        val_TopFactionNum[size_t(i)]->SetText(std::to_string(rank));
        val_TopFaction[size_t(i)]->SetText(Text::Literal(row->name));
        val_TopFactionWarScore[size_t(i)]->SetText(ZQXLocalization::GetFormattedNumber(row->score));
        Switch(MyTopFactionBG[size_t(i)], rank == ownRank);
    }
}

// ---- The team that gathers

void FactionFeudController::RedrawPendingTiles()
{
    const Feuds& feuds = *Feuds::Instance();
    const Ptr<FactionFeudMatchup>& team =
        currentDisplayMode == DisplayMode::PendingSearching ? feuds.curAllianceMatchup : feuds.curPendingMatchup;
    List<Ptr<FactionFeudMember>> members;
    for (const Ptr<FactionFeudMember>& member : team ? team->members : List<Ptr<FactionFeudMember>>())
        if (member && !member->ID.empty()) members.Add(member);
    const int places = std::max(MembersPerTeam(), members.Count());
    val_PendingTeam->SetText(std::to_string(members.Count()) + "/" + std::to_string(places));

    const bool isJoined = currentDisplayMode != DisplayMode::PendingUnjoined;
    while (pendingTeamGrid->ChildCount() < places) Instantiate(lineUpTilePrefab, pendingTeamGrid);
    List<std::string> shown;
    for (int i = 0; i < pendingTeamGrid->ChildCount(); ++i) {
        SceneObject& place = pendingTeamGrid->GetChild(i);
        place.SetActive(i < places);
        const Ref<FactionFeudMemberLineupTileScript> tile = place.GetComponent<FactionFeudMemberLineupTileScript>();
        const Ptr<FactionFeudMember> member = i < members.Count() ? members[size_t(i)] : nullptr;
        tile->Populate(member, {.isSetup = HasLineUp(), .isJoined = isJoined, .offersPlace = i == members.Count() && !isJoined});
        if (!member) continue;
        if (m_isReady && !m_shownInTeam.Contains(member->ID)) tile->PopIn();
        shown.Add(member->ID);
    }
    m_shownInTeam = shown;
}

// ---- The brawl

void FactionFeudController::ShowBrawlTile()
{
    if (brawlTile) return brawlTile->RefreshDisplay();
    Empty(brawlTileParent);
    brawlTile = Instantiate(brawlTilePrefab, brawlTileParent)->GetComponent<FactionFeudBrawlTileScript>();
    brawlTile->Populate(isStats);
    val_StatsScores->SetText(ZQXLocalization::Get(isStats ? "!!BUTTON_SCORES" : "!!BUTTON_STATS"));
}
