#include "factions/feud/FactionFeudLeaderboardController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudWarAnimsScript.h"
#include "factions/feud/FeudPrizes.h"
#include "factions/feud/FeudWays.h"
#include "factions/members/AllianceLogoData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionFeudLeaderboardController)
{
    TEMPLATE("Prefabs/frontEnd_factionfeud_leaderboard");
    FIELDS(factions, members, title, timerTitle, timer, trophy, prizesButton, hideMiddleTween, showMiddleTween)
    BUTTONS(OnClickPrizes, OnClickHelp, MoveScrollToPlayer)
    OPERATIONS(OnClickTabTop100, OnClickTabFactionMembers)
}
DESCRIBE(FactionFeudFactionTileScript)
{
    TEMPLATE("Prefabs/Factions/FeudFactionRank");
    FIELDS(membersText, logo, MyFactionFlag)
}

using Ranks = FactionFeudLeaderboardController;
static constexpr int kListedFactions = 100;

Routine Ranks::PushRoutine(Ptr<ScreenInfo> info)
{
    Populate();
    co_await UIScreen::PushRoutine(info);
}
void Ranks::PostTween()
{
    if (!std::exchange(m_isReady, true)) FactionFeudWarAnimsScript::ShowEndOfFeud();
}
void Ranks::RedrawFactionFeudData()
{
    Populate();
    if (m_isReady && UIManager::Instance()->IsIdle()) FactionFeudWarAnimsScript::ShowEndOfFeud(); // the last ranks may have come only now
}
void Ranks::OnEnabled() { EverySecond(this, &Ranks::ShowTime); }
void Ranks::OnFocus()
{
    UIScreen::OnFocus();
    Populate();
}

void Ranks::Populate()
{
    const Ptr<FactionFeudData> feud = FeudPrizes::ShownFeud();
    title->SetText(ZQXLocalization::Get(feud ? feud->Name : "!!FF_LEADERBOARD_PREVIOUS"));
    Switch(prizesButton, bool(feud));
    ShowTime();
    if (const List<FeudPrizes::Tier> tiers = FeudPrizes::Tiers(); !tiers.empty() && !tiers.front().trophyArt.empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(tiers.front().trophyArt, trophy);
    Switch(factions, !m_showsMembers);
    Switch(members, m_showsMembers);
    if (m_showsMembers) PopulateMemberEntryList();
    else PopulateFactionEntryList();
}

void Ranks::SwitchTab(bool toMembers)
{
    if (std::exchange(m_showsMembers, toMembers) == toMembers) return;
    PlayTween(hideMiddleTween, Bind(this, [](Ranks& self) {
        self.Populate();
        PlayTween(self.showMiddleTween);
    }));
}

void Ranks::PopulateFactionEntryList()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    List<Ptr<FactionFeudLeaderboardEntryData>> rows = feuds.curFactionFeudLeaderBoard;
    if (rows.Count() > kListedFactions) rows.resize(kListedFactions);
    const Ptr<FactionFeudLeaderboardEntryData> own = FeudPrizes::OwnRow();
    if (own && !rows.empty() && own->rank > rows.Count()) rows.Add(own); // whoever stands further down comes last
    for (const auto& row : rows) row->playerRank = own ? own->rank : 0;
    factions->ShowPlaces(rows, &FactionFeudFactionTileScript::PopulateLeaderboard);
    m_ownPlace = rows.FindIndex([&](const auto& row) { return own && row->name == own->name; });
    if (m_ownPlace < 0) return factions->HideOwnPlace();
    factions->ShowOwnPlace<FactionFeudFactionTileScript>([&](FactionFeudFactionTileScript& tile) { tile.PopulateLeaderboard(own); });
}
void Ranks::MoveScrollToPlayer() { factions->MoveTo(m_ownPlace); }

void Ranks::PopulateMemberEntryList()
{
    List<Ptr<FactionFeudLeaderboardMemberEntryData>> rows;
    for (const auto& row : FactionFeudManager::Instance()->curFactionFeudMemberLeaderBoard)
        if (row->rank > 0) rows.Add(row);
    members->ShowPlaces(rows, &FactionFeudMemberTileScript::PopulateLeaderboard);
}

void Ranks::SetNudgeCoolDown(std::string_view userId, uint32_t end)
{
    for (const auto& row : FactionFeudManager::Instance()->curFactionFeudMemberLeaderBoard)
        if (row->id == userId) row->contextualCoolDown = end;
}

void Ranks::ShowTime()
{
    const Ptr<FactionFeudData> feud = FeudPrizes::ShownFeud();
    const int64_t now = TFUtils::EpochTime(), untilStart = feud ? feud->startTime - now : 0, untilEnd = feud ? feud->endTime - now : 0;
    const bool isComing = untilStart > 0, isOver = untilEnd <= 0;
    timerTitle->SetText(isComing ? ZQXLocalization::Get("!!STARTS_IN") : isOver ? "" : ZQXLocalization::Get("!!FF_TIME_LEFT"));
    timer->SetText(
        isOver && !isComing ? ZQXLocalization::Get("!!ENDED") : PlayerInfoScript::BuildSeasonDaysString(isComing ? untilStart : untilEnd));
}

void Ranks::OnClickPrizes() { FeudWays::ShowPrizes(); }
void Ranks::OnClickHelp() { FeudWays::ShowRules(); }

void FactionFeudFactionTileScript::PopulateLeaderboard(const Ptr<FactionFeudLeaderboardEntryData>& entry)
{
    ShowPlace(entry->rank, entry->score);
    ShowName(userNameText, entry->name);
    Write(membersText, ZQXLocalization::Fill("!!FF_RANK_MEMBERS", entry->membercount, entry->level));
    if (logo && !entry->logo.empty()) logo->SetSprite(AllianceLogoDataManager::GetSprite(entry->logo));
    Switch(MyFactionFlag, entry->playerRank == entry->rank);
}
