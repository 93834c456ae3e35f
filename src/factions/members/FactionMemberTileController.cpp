#include "factions/members/FactionMemberTileController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "factions/home/FactionNudgePopupController_R47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionRosterController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionMemberTileController)
{
    FIELDS(memberName, role, power, rank, lastOnline, lastOnlineIcon, selectedFrame)
    OPTIONAL_FIELDS(level, helps, roleIcon, roleGround, portrait, ownFrame, tooltipTarget)
    OPTIONAL_FIELDS(BgOnlineIcon, bgLastOnline, roleLeaderIcon, roleMemberIcon, nudgeCanvasGroup, nudgeBtn)
    BUTTONS(OnClick, OnTapTotalTalent, OnTapNudge)
}

// Who leads stands out.
static Color ColorOfRank(int rank)
{
    static const Color kColors[] = {Color::FromBytes(192, 86, 33), Color::FromBytes(142, 78, 198), Color::FromBytes(37, 99, 201),
        Color::FromBytes(44, 122, 123), Color::FromBytes(74, 93, 136)};
    return kColors[size_t(std::clamp(rank, 1, int(std::size(kColors))) - 1)];
}

void FactionMemberTileController::Populate(const Ptr<FactionMemberTileData>& row)
{
    constexpr int kEven = 10; // tiles write their times one after the other
    m_row = row;
    const AllianceUserData& member = *row->UserData;
    Write(memberName, Text::Literal(member.Name));
    Write(role, row->Invited ? ZQXLocalization::Get("!!FACTION_MEMBER_KNOCKS") : member.GetRoleName());
    Write(level, ZQXLocalization::Fill("!!R42_FACTION_MEMBER_TILE_LEAGUE", member.PlayerLeague));
    Write(rank, member.PlayerRankInFaction == AllianceUserData::kNoRank ? "-" : Grouped(member.PlayerRankInFaction));
    Write(power, EngineUtils::FormatTruncateLargeNum(member.PlayerPower));
    if (roleIcon && roleLeaderIcon) roleIcon->SetSprite(member.Role == AllianceManager::ROLE_LEADER ? roleLeaderIcon : roleMemberIcon);
    if (roleGround) roleGround->SetColor(row->Invited ? Color::FromBytes(47, 133, 90) : ColorOfRank(member.Rank));
    Write(helps,
        ZQXLocalization::Fill("!!FACTION_MEMBER_TILE_HELP", member.allianceData ? member.allianceData->helpsCount.Get(member.Id) : 0));
    // Nobody sends his picture: one that is made of the id stays the same.
    if (portrait)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/WrestlersPortraitBig/" + member.Id, portrait, nullptr, {.fadesIn = false});
    Switch(ownFrame, row->myEntry);
    Switch(selectedFrame, !row->myEntry && row->isSelected.value_or(false));
    ShowPresence();
    ShowNudge();
    timeUtilNextUpdate = float(member.PlayerRankInFaction % kEven) + 30;
}

// The longer somebody has been away, the redder.
void FactionMemberTileController::ShowPresence()
{
    const AllianceUserData& member = *m_row->UserData;
    const std::string text = member.GetLastOnlineText();
    const DateTime seen = TFUtils::EpochTimeMillisToUTC(member.LastOnline);
    const int days = FactionRosterController::GetDeltaTime(seen).Days();
    const bool isThere = text == ZQXLocalization::Get("!!ONLINE");
    Write(lastOnline, isThere || member.LastOnline <= 0 ? text : FactionRosterController::GetTimeAgo(seen));
    if (lastOnline)
        lastOnline->SetColor(isThere || days <= 1 ? Color::FromBytes(255, 255, 255)
                             : days < 7           ? Color::FromBytes(255, 160, 61)
                                                  : Color::FromBytes(255, 124, 58));
    if (lastOnlineIcon) lastOnlineIcon->SetSprite(isThere ? BgOnlineIcon : bgLastOnline);
}

void FactionMemberTileController::ShowNudge()
{
    const bool isChoosing = m_row->isSelected.has_value();
    const AllianceUserData& member = *m_row->UserData;
    Switch(nudgeCanvasGroup, m_row->isEnableNudge && !m_row->myEntry);
    if (!nudgeCanvasGroup) return;
    nudgeCanvasGroup->SetAlpha(
        FactionNudgePopupController_R47::IsResting(isChoosing ? member.MassNudgeCountdown : member.NudgeCountdown) ? 0.3f : 1);
    nudgeCanvasGroup->SetInteractable(!isChoosing);
    nudgeCanvasGroup->SetCatchesTouches(!isChoosing);
}

void FactionMemberTileController::OnFrame()
{
    timeUtilNextUpdate -= Clock::GameDelta();
    if (timeUtilNextUpdate > 0 || !m_row || !SpindleStartUpScene::IsReady()) return;
    timeUtilNextUpdate = 30;
    ShowPresence();
}

// ---- Buttons

void FactionMemberTileController::OnClick()
{
    if (!m_row) return;
    if (!m_row->isSelected) return m_row->OnClick();
    const uint32_t countdown = m_row->UserData->MassNudgeCountdown;
    if (m_row->myEntry || FactionNudgePopupController_R47::IsResting(countdown)) return FactionNudgePopupController_R47::Warn(countdown);
    m_row->isSelected = !*m_row->isSelected;
    Switch(selectedFrame, *m_row->isSelected);
    m_row->OnClick();
}

void FactionMemberTileController::OnTapTotalTalent()
{
    const std::string talent = Grouped(m_row->UserData->PlayerPower);
    UIToolTipController::Instance()->Show(tooltipTarget, tooltipConfig, ZQXLocalization::FillTag("!!ROSTER_TOTAL_TALENT", "<val>", talent));
}

void FactionMemberTileController::OnTapNudge()
{
    if (!m_row) return;
    FactionNudgePopupController_R47::Open(m_row->UserData, nullptr, m_row);
}
