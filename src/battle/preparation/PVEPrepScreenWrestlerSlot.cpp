#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleSuperstarInfoPopupController.h"
#include "battle/preparation/LineUp.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/HealthInfoGroup.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

DESCRIBE(PVEPrepScreenWrestlerSlot)
{
    FIELDS(tile)
    OPTIONAL_FIELDS(
        healthInfo, PopupParent, ClickToSelect, mSlotButton, linkIcon, trainerCount, trainerCountLabel, classAdvantage, nameLabel)
    BUTTONS(OnClickBook, OnClickSuperstarInfo)
}

static GenderType GenderOf(int index, const Ptr<VersusTourneyItemData>& tourney)
{
    if (!PlayerInfoScript::State().IsPVP) return LineUp::GenderOf(index);
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    const Ptr<VersusTourneyItemData> rules = tourney || !hub ? tourney : hub->CurrentTournament;
    return rules ? PlayerInfoScript::GetGenderBySlot(rules->GenderRequirement, index) : GenderType::Universal;
}

void PVEPrepScreenWrestlerSlot::Populate(
    const Ptr<WrestlerItem>& wrestler, bool isOpponent, int index, const Ptr<VersusTourneyItemData>& tourney)
{
    Wrestler = wrestler;
    IsOpponent = isOpponent;
    Slot = index + 1;
    mSlotGender = GenderOf(index, tourney);

    tile->TileMode = isOpponent ? WrestlerTileMode::PreMatchSelectOpponent : WrestlerTileMode::PreMatchSelect;
    tile->OnClickCallback = Bind(this, [](PVEPrepScreenWrestlerSlot& self, const Ref<WrestlerTileScript>&) { self.OnClickBook(); });
    tile->Populate(wrestler, index);
    Write(nameLabel, wrestler ? ZQXLocalization::Get(wrestler->Form->Name()) : "");
    if (healthInfo) {
        healthInfo->isOpponent = isOpponent;
        healthInfo->Populate(wrestler, this);
        Switch(healthInfo, !isOpponent);
    }
    Switch(ClickToSelect, !wrestler && !isOpponent);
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
    Write(trainerCountLabel, std::to_string(count));
}

// ---- The class advantage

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

void PVEPrepScreenWrestlerSlot::OnClickBook()
{
    const Ref<PVEPrepScreenController> screen = UIManager::Instance()->TryGetScreen<PVEPrepScreenController>();
    if (IsOpponent && !(screen && screen->isFactionFeud)) return OnClickSuperstarInfo(); // nobody else can stand there
    if (!screen) return;
    IsOpponent ? screen->OnClickOpponent() : screen->OnBookButtonPressed(Slot);
}

// ---- More about the superstar

void PVEPrepScreenWrestlerSlot::OnClickSuperstarInfoByOpponent(bool isOpponent, bool inInvasion)
{
    if (!Wrestler || !PopupParent || PopupParent->ChildCount() > 0) return;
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
