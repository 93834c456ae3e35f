#include "factions/boss/Leaderboard_Popup_Controller_R55.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionTileScript_R55)
{
    FIELDS(backgroundImage, playerFactionColor, otherFactionColor, isPreviousLeaderboard)
    OPTIONAL_FIELDS(factionImage, val_Tier, val_FactionMembers)
    BUTTONS(OnClickFactionRowData)
}
DESCRIBE(MemberFactionTileScript_R55) {}
DESCRIBE(Leaderboard_Popup_Controller_R55)
{
    TEMPLATE("Prefabs/frontEnd_leaderboard_r55");
    FIELDS(factions, members, columnName, topImage, infoButton)
    BUTTONS(OnClickInfoButton, OnClickPrizesButton, OnClickHistoryWebButton)
    OPERATIONS(OnClickOtherFactionTab, OnClickMyFactionTab)
}
DESCRIBE(FactionBossLeaderboardContainer_R55)
{
    FIELDS(rows, rowPrefab)
    BUTTONS(OnClickPrizesButton)
}

static constexpr const char* kPrizes = "frontEnd_factionboss_prizepopup_r55";

// ---- Rows

void FactionTileScript_R55::Populate(const FactionLeaderboardDataR55& faction)
{
    const bool isOwn = AllianceManager::IsInFaction() && faction.ID == AllianceManager::Instance()->PlayerAlliance->ID;
    backgroundImage->SetColor(isOwn || faction.IsBlank() ? playerFactionColor : otherFactionColor);
    ShowPlace(faction.Rank, faction.Score);
    ShowName(userNameText, faction.IsBlank() ? "---" : faction.Name);
    userNameText->SetColor(ColorOf(faction.Rank));
    if (faction.IsBlank()) { // it takes no part yet
        Write(rankText, "");
        Write(scoreText, "--");
    }
    if (isPreviousLeaderboard) return;
    AllianceLogoDataManager::LoadLogoIconFromODL(faction.FlagImage, factionImage);
    Write(val_Tier, ZQXLocalization::Fill("!!R55_FACTION_TIER_NUMBER", faction.Tier));
    Write(val_FactionMembers, ZQXLocalization::Fill("!!R55_FACTION_MEMBER_NUMBER", faction.MemberNumber));
}
void FactionTileScript_R55::OnClickFactionRowData()
{
    if (isPreviousLeaderboard) Leaderboard_Popup_Controller_R55::Open(Leaderboard_Popup_Controller_R55::PrefabName, true);
}

void MemberFactionTileScript_R55::Populate(const MemberLeaderboardDataR55& member)
{
    ShowPlace(member.Rank, member.Score);
    ShowName(userNameText, member.Name);
    Write(factionNameText, AllianceUserData::LoadLocalizedRole(member.Role));
    userNameText->SetColor(ColorOf(member.Rank));
}

// ---- The whole ranking

void Leaderboard_Popup_Controller_R55::Open(const char* screen, bool isFromPreviousEvent)
{
    if (UIManager::Instance()->IsIdle())
        UIManager::Instance()->QueuePush(screen, New<ScreenInfo>(ScreenInfo{{"IsFromPreviousEvent", isFromPreviousEvent}}));
}

void Leaderboard_Popup_Controller_R55::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnGetFactionBossLeaderboardSuccess, &Leaderboard_Popup_Controller_R55::Populate);
}
void Leaderboard_Popup_Controller_R55::Setup()
{
    if (AllianceManager::IsInFaction())
        AllianceLogoDataManager::LoadLogoIconFromODL(AllianceManager::Instance()->PlayerAlliance->Symbol, topImage);
}
Routine Leaderboard_Popup_Controller_R55::PushRoutine(Ptr<ScreenInfo> info)
{
    isFromPreviousEvent = info && info->TryGet<bool>("IsFromPreviousEvent");
    ShowTab(false);
    co_await UIScreen::PushRoutine(info);
}

void Leaderboard_Popup_Controller_R55::ShowTab(bool isMyFaction)
{
    isMyFactionTab = isMyFaction;
    Write(columnName, ZQXLocalization::Get(isMyFaction ? "!!R44_LEADERBOARD_INTERNALCOLUMN" : "!!R44_LEADERBOARD_FACTIONCOLUMN"));
    Switch(factions, !isMyFaction);
    Switch(members, isMyFaction);
    Populate();
}

void Leaderboard_Popup_Controller_R55::Populate()
{
    const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance();
    if (!ranks) return;
    const auto show = [](RankingList& list, const auto& all, const auto& own, auto populate) {
        list.ShowPlaces(all, populate);
        using Tile = std::conditional_t<std::is_same_v<decltype(populate), decltype(&FactionTileScript_R55::Populate)>,
            FactionTileScript_R55, MemberFactionTileScript_R55>;
        if (own) list.ShowOwnPlace<Tile>([&](Tile& tile) { tile.Populate(*own); });
        else list.HideOwnPlace();
    };
    if (isMyFactionTab) show(*members, ranks->lstInternalFactionData, ranks->playerData, &MemberFactionTileScript_R55::Populate);
    else show(*factions, ranks->lstExternalFactionData, ranks->playerFactionData, &FactionTileScript_R55::Populate);
}

void Leaderboard_Popup_Controller_R55::OnClickInfoButton()
{
    UIToolTipController::Instance()->Show(infoButton, {.tailDirection = UIToolTipController::TailDirection::Auto},
        ZQXLocalization::Get("!!R55_FACTION_BOSS_LEADERBOARD_TOOLTIP"));
}
void Leaderboard_Popup_Controller_R55::OnClickPrizesButton() { Open(kPrizes, isFromPreviousEvent); }
void Leaderboard_Popup_Controller_R55::OnClickHistoryWebButton() { ShowWebPage(MiscParams::Instance().LeaderboardHistoryURL); }

// ---- Between two events

void FactionBossLeaderboardContainer_R55::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnGetFactionBossLeaderboardSuccess, &FactionBossLeaderboardContainer_R55::Populate);
    Populate();
}

void FactionBossLeaderboardContainer_R55::Populate()
{
    constexpr int kBest = 3;
    const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance();
    if (!ranks) return;
    ranks->CheckAndGetLeaderboard();
    Empty(rows);
    const List<FactionLeaderboardDataR55>& all = ranks->lstExternalFactionData;
    const auto add = [&](const FactionLeaderboardDataR55& faction) {
        Instantiate(&rowPrefab->GetObject(), rows)->GetComponent<FactionTileScript_R55>()->Populate(faction);
    };
    for (int i = 0; i < std::min(kBest, all.Count()); ++i) add(all[size_t(i)]);
    add(ranks->IsPlayerFactionInTop100() && ranks->playerFactionData ? *ranks->playerFactionData : FactionLeaderboardDataR55());
}
void FactionBossLeaderboardContainer_R55::OnClickPrizesButton() { Leaderboard_Popup_Controller_R55::Open(kPrizes, true); }
