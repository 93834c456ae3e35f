#include "factions/members/FactionTileController_r23.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionDetailsController_r23.h"
#include "ui/popups/Tell.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/UIButtonScale.h"

static constexpr int kHighLeague = 8; // from here on the league has its other icon

DESCRIBE(FactionTileController_r23)
{
    FIELDS(factionName, level, power, memberCount, lastFeudRankValue, status, factionLeagueReq, logo, statusObject, leagueIcon)
    OPTIONAL_FIELDS(bgFactionType, factionTypeSprite, leagueIconSprite, objWebGLButton, tierUpButton, tooltipTarget, tweenScaleTile, look)
    BUTTONS(OnClickTile, OnTapTotalTalent, OnClickWebGL, OnClickTierUpMissionAvailable)
}
DESCRIBE(CreateButtonController_r47) { BUTTONS(OnClickCreate) }

bool FactionTileData::IsOutOfReach() const { return allianceData->leagueReq > PlayerInfoScript::League().CurrentLeagueLevel(); }

std::string FactionTileController_r23::FeudRankText(int rank)
{
    constexpr int kLastRank = 300;
    if (rank == -1) return ZQXLocalization::Get("!!FACTION_DETAILS_LAST_FEUD_RANK_UNRANKED");
    return rank > kLastRank ? "301+" : std::to_string(rank);
}

void FactionTileController_r23::Populate(const Ptr<FactionTileData>& row, bool showStatus)
{
    factionData = row;
    const AllianceData& faction = *row->allianceData;
    Write(factionName, Text::Literal(faction.Name));
    Write(factionLeagueReq, Grouped(faction.leagueReq));
    UpdateFactionLevel();
    UpdateFactionPower(ToInt(faction.Power));
    ChangeIconLeague(row);
    UpdateMemberCount();
    UpdateFactionRank();
    if (const Ptr<Sprite> emblem = AllianceLogoDataManager::GetSprite(faction.Symbol)) logo->SetSprite(emblem);
    else AllianceLogoDataManager::LoadLogoIconFromODL(faction.Symbol, logo);
    Switch(objWebGLButton, MiscParams::Instance().EnableWebPortalFactionProfiles && FindOnStack<FactionDetailsController_r23>());
    Switch(tierUpButton, faction.ID == AllianceManager::Instance()->PlayerAlliance->ID && GetCurrentTierUpMission());
    constexpr float kPale = 0.5f;
    if (look) look->SetAlpha(showStatus && row->IsOutOfReach() ? kPale : 1);
    Switch(statusObject, showStatus);
    if (showStatus) ShowStatus();
}

void FactionTileController_r23::ShowStatus()
{
    static constexpr struct {
        std::string_view status, name;
        int sprite; // -1: nothing is said of an open door
    } kStatuses[] = {{AllianceData::FACTION_TYPE_ID_OPEN, "!!FACTION_RECRUITMENT_OPEN", -1},
        {AllianceData::FACTION_TYPE_ID_REQUEST, "!!FACTION_RECRUITMENT_REQUEST_ONLY", 0},
        {AllianceData::FACTION_TYPE_ID_CLOSED, "!!FACTION_RECRUITMENT_CLOSED", 1}};
    for (const auto& entry : kStatuses) {
        if (entry.status != factionData->allianceData->RecruitmentStatus) continue;
        Switch(bgFactionType, entry.sprite >= 0);
        Switch(status, entry.sprite >= 0);
        if (bgFactionType && entry.sprite >= 0 && entry.sprite < factionTypeSprite.Count())
            bgFactionType->SetSprite(factionTypeSprite[size_t(entry.sprite)]);
        Write(status, ZQXLocalization::Get(entry.name));
    }
}

void FactionTileController_r23::UpdateFactionPower(int newPower)
{
    powerVal = newPower;
    Write(power, EngineUtils::FormatTruncateLargeNum(newPower));
}
void FactionTileController_r23::UpdateMemberCount()
{
    const AllianceData& faction = *factionData->allianceData;
    Write(memberCount, Grouped(faction.MemberCount) + "/" + Grouped(faction.MaxMemberCount));
}
void FactionTileController_r23::UpdateFactionRank() { Write(lastFeudRankValue, FeudRankText(factionData->allianceData->factionRank)); }
void FactionTileController_r23::UpdateFactionLevel() { Write(level, Grouped(factionData->allianceData->Level)); }
void FactionTileController_r23::ChangeIconLeague(const Ptr<FactionTileData>& row)
{
    const size_t sprite = row->allianceData->leagueReq >= kHighLeague ? 1 : 0;
    if (leagueIcon && sprite < leagueIconSprite.size()) leagueIcon->SetSprite(leagueIconSprite[sprite]);
}
void FactionTileController_r23::DisableScaleOnClick()
{
    if (tweenScaleTile) tweenScaleTile->SetComponentEnabled(false);
}

// ---- Buttons

void FactionTileController_r23::OnClickTile()
{
    if (factionData) factionData->OnClick();
}

void FactionTileController_r23::OnTapTotalTalent()
{
    UIToolTipController::Instance()->Show(
        tooltipTarget, tooltipConfig, ZQXLocalization::FillTag("!!ROSTER_TOTAL_TALENT", "<val>", Grouped(powerVal)));
}

void FactionTileController_r23::OnClickWebGL() { ShowWebPage(GameConstants::FactionProfileUrl(factionData->allianceData->Name)); }

Ptr<FactionMissionResponseData> FactionTileController_r23::GetCurrentTierUpMission()
{
    if (!FactionManager::HasInstance()) return nullptr;
    for (const Ptr<FactionMissionResponseData>& mission :
        FactionManager::Instance()->PlayerFaction->PlayerFactionPROffice->ListFactionMissionData) {
        const Ptr<FactionMissionsData> row = FactionMissionsData::Find(mission->ID);
        if (row && row->MissionType == FactionMissionsData::MissionTypeType::TierUp) return mission;
    }
    return nullptr;
}

void FactionTileController_r23::OnClickTierUpMissionAvailable()
{
    if (const Ptr<FactionMissionResponseData> mission = GetCurrentTierUpMission())
        return UIManager::Instance()->QueuePush("frontEnd_faction_mission_popup", New<ScreenInfo>(ScreenInfo{{"mission_data", mission}}));
    Tell("!!BUTTON_MESSAGES", "!!FACTION_ROOF_WAIT_FOR_UPGRADE_MISSION_POPUP");
}

void CreateButtonController_r47::OnClickCreate() { UIManager::Instance()->QueuePush("frontEnd_allianceCreate"); }
