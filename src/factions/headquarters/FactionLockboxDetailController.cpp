#include "factions/headquarters/FactionLockboxDetailController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/FactionR23Util.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/headquarters/FactionHeadOfficeController.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionLockboxDetailController)
{
    FIELDS(panel, totalPoint, lbMultiRuleSet, onlyOneRuleSet, multiRuleSet, memberRow, member_parent, tooltipParent)
    BUTTONS(OnBagClicked, OnCollectionProgressClicked, OnShowRuleSetClicked)
}
DESCRIBE(FactionLockboxDetailMemberItemController)
{
    FIELDS(memberName, role, power, rank, level, lastOnline)
    BUTTONS(OnClick)
}
DESCRIBE(FactionLockboxDetailRuleSetItemController) { FIELDS(requirement, receive) }
DESCRIBE(FactionDetailsLockboxRuleSetController)
{
    TEMPLATE("Prefabs/frontEnd_faction_details_lockbox_ruleset");
    FIELDS(pfbLockboxRuleSetItem, lockboxRuleSetParent)
}

static LockBoxDetailsData& Details() { return FactionManager::Instance()->lockBoxDetails; }
static FactionHeadOfficeLockboxData& Points() { return FactionManager::Instance()->PlayerFaction->lockboxData; }

// ---- The page

void FactionLockboxDetailController::OnEnabled()
{
    FactionManager::MakeInstance();
    Follow(this, ICMultiplayerEvent::onProcessHeadOfficeStateChanged, &FactionLockboxDetailController::CheckUpdatePoint);
    EverySecond(this, &FactionLockboxDetailController::ShowState);
}

void FactionLockboxDetailController::Populate(const Ptr<AllianceData>& faction)
{
    FactionManager::MakeInstance();
    Alliance = faction;
    isOtherFaction = faction->ID != AllianceManager::Instance()->PlayerAlliance->ID;
    panel->Reset();
    Write(totalPoint, ZQXLocalization::Fill("!!FACTION_LOCKBOX_DETAIL_TOTALPOINT", Details().lockbox_point));
    ShowState();
    ShowMember();
}

LockboxPanel::Lockbox FactionLockboxDetailController::Current() const
{
    if (!isOtherFaction) return FactionHeadOfficeController::OwnLockbox();
    return LockboxJobManagerR23::GetCurrentLockBoxData(Details().lockbox_point, Details().user_point, /*isOtherFaction=*/true);
}

void FactionLockboxDetailController::ShowState()
{
    if (!Alliance) return;
    const LockboxPanel::Lockbox lockbox = Current();
    Ptr<FactionLockBoxInfoData> row = lockbox ? lockbox->currentLockboxData : nullptr;
    if (!isOtherFaction) panel->Show(lockbox, Points().LockBoxPoint, Points());
    else {
        if (lockbox && lockbox->lockboxState == LockBoxState::INACTIVE && lockbox->LockboxTimeLineID > 0)
            row = FactionLockBoxInfoDataManager::Instance().GetLockboxTimeline()[size_t(lockbox->LockboxTimeLineID) - 1].lockboxInfo;
        panel->ShowOthers(lockbox, row, Details().lockbox_point);
    }
    ShowRules(row);
}

void FactionLockboxDetailController::CheckUpdatePoint()
{
    if (!Alliance || isOtherFaction) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    const int points = Points().LockBoxPoint, before = std::exchange(player.lastLockboxPoint, points);
    if (before < 0 || points < before) player.lastUserPoint = Points().UserPoint;
    else if (points > before) panel->ClimbTo(Current(), before, points);
}

// ---- What earns points

static Ptr<FactionLockBoxRuleSetData> FindRule(int id) { return FactionLockBoxRuleSetDataManager::Instance().GetData(std::to_string(id)); }

void FactionLockboxDetailController::ShowRules(const Ptr<FactionLockBoxInfoData>& row)
{
    currentLockboxInfoData = row;
    const bool isOne = row && row->RuleId.Count() == 1;
    Switch(onlyOneRuleSet, isOne);
    Switch(multiRuleSet, row && !isOne);
    if (isOne) onlyOneRuleSet->Populate(FindRule(row->RuleId[0]));
    else if (row) Write(lbMultiRuleSet, ZQXLocalization::Get(row->Description));
}

void FactionLockboxDetailRuleSetItemController::Populate(const Ptr<FactionLockBoxRuleSetData>& rule)
{
    if (!rule) return;
    Write(requirement, ZQXLocalization::Fill(rule->Description, rule->ActionCount));
    Write(receive, Grouped(rule->LockboxPoint));
}

void FactionLockboxDetailController::OnShowRuleSetClicked()
{
    using Rules = FactionDetailsLockboxRuleSetController;
    if (currentLockboxInfoData && UIManager::Instance()->IsIdle())
        UIManager::Instance()->QueuePush(Rules::templateName, New<ScreenInfo>(ScreenInfo{{Rules::kLockbox, currentLockboxInfoData}}));
}

Routine FactionDetailsLockboxRuleSetController::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(lockboxRuleSetParent);
    if (const auto row = info ? info->TryGet<Ptr<FactionLockBoxInfoData>>(kLockbox) : nullptr)
        for (const int id : row->RuleId)
            if (const Ptr<FactionLockBoxRuleSetData> rule = FindRule(id))
                Instantiate(pfbLockboxRuleSetItem, lockboxRuleSetParent)
                    ->GetComponent<FactionLockboxDetailRuleSetItemController>()
                    ->Populate(rule);
    co_await UIScreen::PushRoutine(info);
}

// ---- Who has put in how much

void FactionLockboxDetailController::ShowMember()
{
    Empty(member_parent);
    int position = 0;
    for (const LockBoxMemberData& member : Details().details)
        Instantiate(memberRow, member_parent)
            ->GetComponent<FactionLockboxDetailMemberItemController>()
            ->Populate(member, Alliance, ++position);
}

void FactionLockboxDetailMemberItemController::Populate(const LockBoxMemberData& member, const Ptr<AllianceData>& faction, int position)
{
    m_id = member.id;
    alliance = faction;
    const std::string rankName(NameOf(member.rank));
    const Ptr<FactionPermissionData> rights = FactionPermissionsDataManager::Instance().GetData(rankName);
    Write(memberName, Text::Literal(member.name));
    Write(role, rights ? rights->Name() : rankName);
    Write(rank, Grouped(position));
    Write(level, ZQXLocalization::Fill("!!FACTION_MEMBER_TILE_LEVEL", member.level));
    Write(lastOnline, FactionR23Util::GetLastOnlineText(member.lastOnline));
    Write(power, EngineUtils::FormatTruncateLargeNum(member.point));
}
void FactionLockboxDetailMemberItemController::OnClick()
{
    using Card = FactionPlayerProfileController;
    Card::OpenPlayerProfile(m_id, alliance, /*requested=*/false, &Card::TellThatHeIsGone);
}

// ---- Taps

void FactionLockboxDetailController::OnBagClicked()
{
    const int points = isOtherFaction ? Details().lockbox_point : Points().LockBoxPoint;
    FactionHeadOfficeController::OpenGiftBag(Current(), points, Points().UserPoint, !isOtherFaction);
}

void FactionLockboxDetailController::OnCollectionProgressClicked()
{
    const LockboxPanel::Lockbox lockbox = Current();
    if (!isOtherFaction && !lockbox) return;
    if (!isOtherFaction && lockbox->lockboxState == LockBoxState::COLLECTION) return OnBagClicked();
    UIToolTipController::Instance()->Show(tooltipParent, {.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 450},
        ZQXLocalization::Get("!!FACTION_DETAILS_LOCKBOX_TOOLTIP"));
}
