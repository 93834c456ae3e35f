#include "factions/feud/FeudFront.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudMemberLineupTileScript.h"
#include "factions/feud/FeudPrizes.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FeudFront)
{
    FIELDS(pendingTeamGrid, ownLineUpRoot, lineUpTilePrefab, rankRows, noRanks, ownLineUp, val_PendingTeam, teamTitle)
    FIELDS(MyTopFactionBG, topFactionRows, val_TopFactionNum, val_TopFaction, val_TopFactionWarScore, tilesOfferLeaving, ShowTopTween)
    OPTIONAL_FIELDS(FrontPageShow)
    BUTTONS(OnClickLeaderboard)
}

using Feuds = FactionFeudManager;

void FeudFront::Show(FeudHub::DisplayMode mode)
{
    if (!m_wasShown) PlayTween(FrontPageShow);
    PopulateTopFactions();
    const bool isAlone = mode == FeudHub::DisplayMode::PendingUnjoined && FeudHub::HasLineUp(), wasAlone = ownLineUpRoot->IsActiveItself();
    if (m_wasShown && wasAlone && !isAlone) m_ownPlace = ownLineUp->Place(); // from there he goes to the others
    Switch(ownLineUpRoot, isAlone);
    if (isAlone) ownLineUp->Populate(Feuds::Instance()->curPlayerRoster, {.showsStats = true, .isJoined = false});
    if (isAlone && !wasAlone && m_ownPlace) {
        const Vector3 last = *std::exchange(m_ownPlace, std::nullopt);
        StartRoutine(Move(ownLineUp, {ownLineUp->Place().x, last.y, last.z}, 0.3f)); // the tile is a wider one, so it only rises
    }
    RedrawPendingTiles(mode);
}

// Once the page has found its new order.
Routine FeudFront::Move(Ref<FactionFeudMemberLineupTileScript> tile, Vector3 from, float seconds)
{
    co_await NextFrame();
    if (tile) tile->ComeFrom(from, seconds);
}

void FeudFront::OnClickLeaderboard() { Feuds::Instance()->DisplayFactionFeudLeaderboardScreen(); }

// The player's own faction takes the last line if it stands further down.
void FeudFront::PopulateTopFactions()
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
    std::string shown;
    for (int i = 0; i < topFactionRows.Count(); ++i) {
        const Ptr<FactionFeudLeaderboardEntryData> row = i < best.Count() ? best[size_t(i)] : nullptr;
        Switch(topFactionRows[size_t(i)], bool(row));
        if (!row) continue;
        const int rank = row == own ? ownRank : i + 1;
        val_TopFactionNum[size_t(i)]->SetText(Grouped(rank));
        val_TopFaction[size_t(i)]->SetText(Text::Literal(row->name));
        val_TopFactionWarScore[size_t(i)]->SetText(ZQXLocalization::GetFormattedNumber(row->score));
        Switch(MyTopFactionBG[size_t(i)], rank == ownRank);
        shown += row->name + "\n";
    }
    if (std::exchange(m_shownFactions, shown) != shown) PlayTween(ShowTopTween); // others than before
}

void FeudFront::RedrawPendingTiles(FeudHub::DisplayMode mode)
{
    const Feuds& feuds = *Feuds::Instance();
    const bool isSearching = mode == FeudHub::DisplayMode::PendingSearching, isJoined = mode != FeudHub::DisplayMode::PendingUnjoined;
    const Ptr<FactionFeudMatchup>& team = isSearching ? feuds.curAllianceMatchup : feuds.curPendingMatchup;
    List<Ptr<FactionFeudMember>> members;
    for (const Ptr<FactionFeudMember>& member : team ? team->members : List<Ptr<FactionFeudMember>>())
        if (member && !member->ID.empty()) members.Add(member);
    numInTeam = members.Count();
    const int places = std::max(FeudHub::membersPerTeam(), numInTeam);
    Write(val_PendingTeam, Grouped(numInTeam) + "/" + Grouped(places));
    Write(teamTitle, isSearching && AllianceManager::IsInFaction() ? Text::Literal(AllianceManager::Instance()->PlayerAlliance->Name)
                                                                   : ZQXLocalization::Get("!!FF_WAITING_FOR_MEMBERS"));

    while (pendingTeamGrid->ChildCount() < places) Instantiate(lineUpTilePrefab, pendingTeamGrid);
    List<std::string> shown;
    for (int i = 0; i < pendingTeamGrid->ChildCount(); ++i) {
        SceneObject& place = pendingTeamGrid->GetChild(i);
        place.SetActive(i < places);
        const Ref<FactionFeudMemberLineupTileScript> tile = place.GetComponent<FactionFeudMemberLineupTileScript>();
        const Ptr<FactionFeudMember> member = i < numInTeam ? members[size_t(i)] : nullptr;
        tile->Populate(member, {.showsStats = true,
                                   .isSetup = FeudHub::HasLineUp(),
                                   .isJoined = isJoined,
                                   .offersPlace = i == numInTeam && !isJoined,
                                   .offersLeaving = tilesOfferLeaving,
                                   .slotNumber = i + 1});
        if (!member) continue;
        const bool hasCome = m_wasShown && !m_shownInTeam.Contains(member->ID), isPlayer = member->ID == PlayerInfoScript::Player().ID;
        if (hasCome && isPlayer && m_ownPlace) StartRoutine(Move(tile, *m_ownPlace, 0.8f));
        else if (hasCome) tile->PopIn();
        if (isPlayer) m_ownPlace = tile->Place();
        shown.Add(member->ID);
    }
    m_shownInTeam = shown;
    m_wasShown = true;
}
