#include "factions/members/PlayerCard.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerProfileLeagueRank.h"
#include "core/EngineUtils.h"
#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/InvasionTeamData_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionTileController_r23.h"
#include "pvp/VersusProfileInfoTile_R36.h"
#include "store/vip/PlayerSubscriptions.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/ProgressBar.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/text/Grouped.h"

DESCRIBE(PlayerCard)
{
    FIELDS(playerName, role, lastOnline, power, rank, superstars, extra, extraLabel, vip, noFaction, quests, questsAverage, questsTile)
    FIELDS(picture, vipIcon, extraIcon, extraSprites, experience, league, favourites, favouritesTitle, favouritesParent, tooltipTarget,
        faction, showdowns)
    BUTTONS(OnTapTotalTalent)
}

void PlayerCard::ShowOwn(const Ptr<AllianceUserData>& self)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const LKResourceData& resources = PlayerInfoScript::Resources();
    ShowPerson({.name = player.Name,
        .id = player.ID,
        .level = player.RankXpLevelData(),
        .superstars = resources.Wrestlers.Count(),
        .talent = resources.GetTotalTalentOfAllWrestlers(),
        .vipLevel = player.vipLevel(),
        .isSubscriber = PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber(),
        .vipEnd = player.vipEndTime});
    Write(lastOnline, "");
    ShowMembership(self, /*isOwn=*/true);
    ShowFavourites(resources.GetNumberStrongestSuperStars(favourites.Count()), /*isOwn=*/true);
    Write(extraLabel, ZQXLocalization::Get("!!PLAYERPROFILE_TOUR_SECTION_HEADER_R25"));
    extraIcon->SetSprite(extraSprites[0]);
    ShowRoadStars();
    showdowns->ShowOwn();
}
void PlayerCard::ShowRoadStars() { Write(extra, Grouped(PlayerInfoScript::Progress().totalTheRoadStars)); }

void PlayerCard::Show(const Ptr<AllianceUserData>& member)
{
    ShowMembership(member, /*isOwn=*/false);
    for (const Ref<Component>& part : List<Ref<Component>>{picture, league, showdowns}) Switch(part, bool(member));
    List<Ptr<WrestlerItem>> best;
    if (member) {
        ShowPerson({.name = member->Name,
            .id = member->Id,
            .level = PlayerInfoScript::Player().RankXpLevelDataAt(member->PVEProgress),
            .superstars = member->RosterCount,
            .talent = member->PlayerPower,
            .vipLevel = LKPlayerData::GetVipLevel(member->VipPoint),
            .isSubscriber = TFUtils::EpochTimeUint() < member->SubscriptionEnd,
            .vipEnd = member->VipEnd});
        showdowns->ShowOf(member->Id);
        Write(rank, Grouped(member->PlayerLevel));
        Write(lastOnline, member->GetLastOnlineText());
        league->LoadOtherPlayerLeague(member->PlayerLeague);
        Write(extraLabel, ZQXLocalization::Get("!!FACTION_CARD_HELPED"));
        Write(extra, Grouped(member->Helps));
        extraIcon->SetSprite(extraSprites[1]);
        for (const AllianceUserData::FavoriteSS& favourite : member->FavoriteSSList) {
            if (!WrestlerDataManager::Instance().GetData(favourite.SSID)) continue;
            best.Add(New<WrestlerItem>(favourite.SSID, 0));
            best.back()->SetStartedRarity(favourite.StartedRarity);
        }
    }
    ShowFavourites(best, /*isOwn=*/false);
    for (size_t i = 0, tile = 0; member && i < member->FavoriteSSList.size(); ++i)
        if (WrestlerDataManager::Instance().GetData(member->FavoriteSSList[i].SSID) && tile < favourites.size())
            favourites[tile++]->OverrideTalent(member->FavoriteSSList[i].Talent);
}

void PlayerCard::ShowPerson(const Standing& standing)
{
    m_name = standing.name;
    powerVal = standing.talent;
    Write(playerName, Text::Literal(standing.name));
    Write(power, EngineUtils::FormatTruncateLargeNum(standing.talent));
    Write(superstars, Grouped(standing.superstars));
    if (standing.level) {
        Write(rank, Grouped(standing.level->mCurrentLevel));
        experience->SetFillAmount(standing.level->mPercentThroughCurrentLevel);
    }
    // Nobody sends his picture: one that is made of the id stays the same.
    ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/WrestlersPortraitBig/" + standing.id, picture, nullptr, {.fadesIn = false});

    const uint32_t now = TFUtils::EpochTimeUint();
    const bool isVip = now < standing.vipEnd;
    const std::string time = standing.isSubscriber ? ZQXLocalization::Get("!!PLAYERPROFILE_ACTIVE_FOREVER_TITLE_R25")
                             : isVip               ? FactionR23Util::BuildSeasonDaysString(standing.vipEnd - now)
                                                   : ZQXLocalization::Get("!!PLAYERPROFILE_INACTIVE_TITLE_R25");
    const std::string level = standing.vipLevel > 0 ? std::to_string(standing.vipLevel) + " " : "";
    Write(vip, ZQXLocalization::Fill("!!PLAYERPROFILE_VIP_LEVEL_R25", level) + "· " + time);
    vipIcon->SetColor(isVip || standing.isSubscriber ? Color() : Color(0.5f, 0.5f, 0.5f));
}

// ---- The faction

// "Officer · Team 2", of those of the invasion.
static std::string RoleAndTeamOf(const AllianceUserData& member)
{
    const bool isPlayer = member.Id == PlayerInfoScript::Player().ID; // whose team may have changed since
    const InvasionTeamId team(isPlayer ? FactionInvasionManager_R28::TeamId() : member.InvasionTeamId);
    if (team.index < 0) return member.GetRoleName();
    return member.GetRoleName() + " · " + InvasionR28Util::NameOfTeam(team.index, team.faction == member.allianceData->ID);
}

void PlayerCard::ShowMembership(const Ptr<AllianceUserData>& member, bool isOwn)
{
    const bool isLocked = isOwn && !PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Faction);
    const Ptr<AllianceData> joined = member ? member->allianceData : nullptr;
    const bool isMember = !isLocked && joined && joined->MemberIds.Contains(member->Id);
    Switch(faction, isMember);
    Switch(noFaction, !isMember);
    Write(role, isMember ? RoleAndTeamOf(*member) : "");
    const bool areQuestsKnown = isMember && !isOwn && joined->MembersSoloQuests;
    Switch(questsTile, areQuestsKnown);
    if (areQuestsKnown) {
        const auto isHis = [&](const AllianceData::SoloQuests& done) { return done.member == member->Id; };
        const AllianceData::SoloQuests done = joined->MembersSoloQuests->Find(isHis);
        Write(quests, Grouped(done.completed) + "/3");
        Write(questsAverage, "Ø " + Fraction(done.average));
    }
    if (isMember) return ShowFaction(joined, isOwn);
    const std::string name = ZQXLocalization::Get("!!FF_BUTTON_FACTION_MEMBERS");
    const int opens = PlayerInfoScript::League().GetFeatureUnlockLevel(FeatureGating::Faction);
    Write(noFaction, isLocked ? ZQXLocalization::Fill("!!R42_UNLOCK_PROFILE_AT_LEAGUE", name, opens)
                              : ZQXLocalization::Fill("!!PLAYERPROFILE_NOTJOINED_R25", name));
}

void PlayerCard::ShowFaction(const Ptr<AllianceData>& joined, bool isOwn)
{
    const auto row = New<FactionTileData>(joined);
    row->onClick += [](Ptr<FactionTileData>) { BottomMenuController::Instance()->OnClickAllianceMenu(); };
    faction->Populate(row, /*showStatus=*/false);
    faction->GetComponent<Button>()->SetInteractable(isOwn); // the card of a mate lies above his faction
    if (!isOwn) faction->DisableScaleOnClick();
}

// ---- The best superstars

void PlayerCard::ShowFavourites(const List<Ptr<WrestlerItem>>& best, bool isOwn)
{
    Switch(favouritesTitle, isOwn && !best.empty()); // the card of somebody else is full
    Switch(favouritesParent, !best.empty());
    for (size_t i = 0; i < favourites.size(); ++i) {
        const Ref<WrestlerTileScript>& tile = favourites[i];
        Switch(tile, i < best.size());
        if (i >= best.size()) continue;
        tile->TileMode = isOwn ? WrestlerTileMode::StrapR48 : WrestlerTileMode::MatchMakingDisplayOnly;
        tile->Populate(best[i]);
        tile->SetSortDisplayType(SortTypeEnum::Talent);
        tile->UpdateSortIcon();
        tile->OnClickCallback = Bind(this, &PlayerCard::OnSSClicked);
    }
}

void PlayerCard::OnSSClicked(Ref<WrestlerTileScript> tile)
{
    if (!PlayerInfoScript::Resources().GetWrestler(tile->Wrestler->Form->ID)) return; // turned into something else meanwhile
    BottomMenuController::Instance()->OnClickButtonScreenInfo(
        MenuType::Roster_SS, New<ScreenInfo>(ScreenInfo{{"wrestler", tile->Wrestler}}));
}

void PlayerCard::OnTapTotalTalent()
{
    UIToolTipController::Instance()->Show(
        tooltipTarget, tooltipConfig, ZQXLocalization::FillTag("!!ROSTER_TOTAL_TALENT", "<val>", Grouped(powerVal)));
}
