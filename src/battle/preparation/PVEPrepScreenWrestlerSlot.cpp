#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleSuperstarInfoPopupController.h"
#include "battle/preparation/LineUp.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionOpponentHealthInfo_r28.h"
#include "pvp/LKOpponentData.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPOffensiveSSController.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/mentors/MentorSlotPrematchScreen_R49.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/HealthInfoGroup.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(PVEPrepScreenWrestlerSlot)
{
    FIELDS(tile)
    OPTIONAL_FIELDS(healthInfo, invasionHealth, PopupParent, ClickToSelect, linkIcon, trainerCount, trainerCountLabel, classAdvantage,
        manageButton, infoButton, requiredGroup, requiredLabel, mTorvoQuestBadges)
    BUTTONS(OnClickBook, OnClickManage, OnClickSuperstarInfo)
}

// Cities that belong to somebody are held by men; elsewhere the defender decides.
static GenderType GenderInInvasion(const InvasionMapSetDefensiveTeam_r28& screen, int index)
{
    if (!screen.InvasionElementData || !screen.InvasionElementData->IsNeutralCity()) return GenderType::Male;
    const Ptr<LKOpponentData>& foe = screen.selectedOpponent;
    return foe && index < foe->numWrestlers() ? foe->wrestlerData[size_t(index)]->Gender() : GenderType::Universal;
}

GenderType PVEPrepScreenWrestlerSlot::FindGender(int index, const Ptr<VersusTourneyItemData>& tourney) const
{
    if (const Ref<InvasionMapSetDefensiveTeam_r28> invasion = GetComponentAbove<InvasionMapSetDefensiveTeam_r28>())
        return GenderInInvasion(*invasion, index);
    if (!PlayerInfoScript::State().IsPVP) return LineUp::GenderOf(index);
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    const Ptr<VersusTourneyItemData> rules = tourney || !hub ? tourney : hub->CurrentTournament;
    return rules ? PlayerInfoScript::GetGenderBySlot(rules->GenderRequirement, index) : GenderType::Universal;
}

void PVEPrepScreenWrestlerSlot::Populate(Ptr<WrestlerItem> wrestler, bool isOpponent, int index, const Ptr<VersusTourneyItemData>& tourney)
{
    mSlotGender = FindGender(index, tourney);
    if (wrestler && !wrestler->IsMatchGender(mSlotGender) && GetComponentAbove<InvasionMapSetDefensiveTeam_r28>()) wrestler = nullptr;
    Wrestler = wrestler;
    IsOpponent = isOpponent;
    Slot = index + 1;

    tile->TileMode = isOpponent ? WrestlerTileMode::PreMatchSelectOpponent : WrestlerTileMode::PreMatchSelect;
    tile->OnClickCallback = Bind(this, [](PVEPrepScreenWrestlerSlot& self, const Ref<WrestlerTileScript>&) { self.OnClickBook(); });
    tile->Populate(wrestler, index);
    if (!isOpponent && PlayerInfoScript::State().IsFightCard) tile->SetLockStatus(false); // locked for just this card
    if (healthInfo) {
        healthInfo->isOpponent = isOpponent;
        healthInfo->Populate(wrestler);
        Switch(healthInfo, !isOpponent && SlotMode != WrestlerSlotMode::DefensiveSS); // a defence fights in full health
    }
    const bool isOfQuest = bool(GetComponentAbove<PVEPrepScreenController>()); // versus and invasions ask for a gender alone
    const std::string kind = isOfQuest ? LineUp::RequirementOf(index) : "";
    const std::string required = wrestler || isOpponent ? "" : LineUp::WhoMayStand(kind, mSlotGender);
    Switch(requiredGroup, !required.empty());
    Write(requiredLabel, required);
    Switch(ClickToSelect, !wrestler && !isOpponent);
    Switch(manageButton, wrestler && !isOpponent);
    Switch(infoButton, bool(wrestler));
    for (const TorvoBadgeData& badge : mTorvoQuestBadges) badge.Populate(wrestler && !isOpponent);
    Switch(invasionHealth, false);
    Switch(classAdvantage, false);
    UpdateLinkIcon(false);
    UpdateTrainerBuffCount(0);
}

void PVEPrepScreenWrestlerSlot::Refresh()
{
    if (!Wrestler || IsOpponent) return;
    tile->UpdateWrestlerStatus();
    tile->UpdateWrestlerStatusDisplay();
    if (healthInfo) healthInfo->Refresh();
}

void PVEPrepScreenWrestlerSlot::SubscribeHealWrestlerEvent(Callback<> healed)
{
    if (healthInfo) healthInfo->onSuccesfullyHeathWrestler = std::move(healed);
}

void PVEPrepScreenWrestlerSlot::SetVisible(bool visible) { GetObject().SetActive(visible); }
void PVEPrepScreenWrestlerSlot::UpdateLinkIcon(bool hasLink) { Switch(linkIcon, hasLink); }
void PVEPrepScreenWrestlerSlot::UpdateTrainerBuffCount(int count)
{
    Switch(trainerCount, count > 0);
    Write(trainerCountLabel, Grouped(count));
}

void PVEPrepScreenWrestlerSlot::UpdateUIMentorSlot(const List<Ptr<WrestlerItem>>& lineUp)
{
    if (!mentorSlot) return;
    mentorSlot->baseWrestlerItem = Wrestler;
    mentorSlot->UpdateUI(Wrestler, lineUp);
}

// ---- In invasions

void PVEPrepScreenWrestlerSlot::InvasionPopulate(
    const Ptr<WrestlerItem>& wrestler, bool isOpponent, const Ptr<InvasionMapNodeSlotStateData>& slot)
{
    Populate(wrestler, isOpponent, Slot - 1);
    Switch(invasionHealth, true);
    if (invasionHealth) invasionHealth->Populate(Wrestler, slot);
}

void PVEPrepScreenWrestlerSlot::InvasionRefresh()
{
    Switch(healthInfo, bool(Wrestler));
    if (healthInfo && Wrestler) healthInfo->Refresh();
}

// ---- The class advantage

void PVEPrepScreenWrestlerSlot::MakeAdvantages(
    const List<Ref<PVEPrepScreenWrestlerSlot>>& slots, const Ref<SceneObject>& look, const Ref<SceneObject>& lookOfWeakDevices)
{
    const Ref<SceneObject> mark = ZQXTemplateManager::FixPrefab(ZQXLODManager::IsLowEndDevice() ? lookOfWeakDevices : look);
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : slots)
        if (mark && slot->classAdvantage && slot->classAdvantage->ChildCount() == 0) Instantiate(mark, slot->classAdvantage);
}

void PVEPrepScreenWrestlerSlot::UpdateRPSFX()
{
    if (Wrestler) Wrestler->UpdateRPSAdvantage(IsOpponent ? LineUp::Player() : LineUp::Opponents());
    Switch(classAdvantage, Wrestler && Wrestler->HasRPSAdvantage);
}

void PVEPrepScreenWrestlerSlot::UpdateRPSFXSequence(float delay)
{
    StopRPSCoroutine();
    m_advantage = StartRoutine(ShowAdvantageLater(delay));
}

Routine PVEPrepScreenWrestlerSlot::ShowAdvantageLater(float delay)
{
    if (delay > 0) co_await Seconds(delay);
    co_await Until([this] { return GetObject().IsActive(); });
    UpdateRPSFX();
}

// ---- Who stands here

void PVEPrepScreenWrestlerSlot::OnClickBook()
{
    const Ref<PVEPrepScreenController> screen = GetComponentAbove<PVEPrepScreenController>();
    if (IsOpponent && !(screen && screen->isFactionFeud)) return OnClickSuperstarInfo(); // nobody else can stand there
    if (screen) return IsOpponent ? screen->OnClickOpponent() : screen->OnBookButtonPressed(Slot);
    if (const Ref<PVPOffensiveSSController> versus = GetComponentAbove<PVPOffensiveSSController>()) versus->OnBookButtonPressed(Slot);
    else if (const Ref<InvasionMapSetDefensiveTeam_r28> invasion = GetComponentAbove<InvasionMapSetDefensiveTeam_r28>())
        invasion->OnBookButtonPressed(Slot);
}

void PVEPrepScreenWrestlerSlot::OnClickManage()
{
    if (const Ref<PVEPrepScreenController> screen = GetComponentAbove<PVEPrepScreenController>()) screen->OnClickManage(Slot - 1);
    else if (const Ref<PVPOffensiveSSController> versus = GetComponentAbove<PVPOffensiveSSController>()) versus->OnClickManage(Slot - 1);
    else if (const Ref<InvasionMapSetDefensiveTeam_r28> invasion = GetComponentAbove<InvasionMapSetDefensiveTeam_r28>())
        invasion->OnClickManage(Slot - 1);
}

// ---- More about the superstar

void PVEPrepScreenWrestlerSlot::OnClickSuperstarInfoByOpponent(bool isOpponent, bool inInvasion)
{
    if (!Wrestler || !PopupParent || PopupParent->ChildCount() > 0 || (requiredGroup && requiredGroup->IsActive())) return;
    const Ref<BattleSuperstarInfoPopupController> info =
        UITemplates::CreateInstance<BattleSuperstarInfoPopupController>(PopupParent, "battle_superstar_info", /*createNewInstance=*/true);
    if (!info) return;
    info->IsUsedInInvasion = inInvasion;
    info->Show(Wrestler, isOpponent);
}

void PVEPrepScreenWrestlerSlot::OnCloseSuperstarInfo()
{
    const Ref<BattleSuperstarInfoPopupController> info =
        PopupParent ? PopupParent->GetComponentBelow<BattleSuperstarInfoPopupController>() : nullptr;
    if (info) info->HideAndDestroy();
}
