#include "superstars/mentors/EquipMentorController_R49.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SilencedQuestion.h"
#include "core/EngineUtils.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Material.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/MentorRows.h"
#include "superstars/mentors/MentorTitle_R49.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/BreakTrainerController_R45.h"
#include "superstars/trainers/EntourageChange.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(EquipMentorController_R49)
{
    TEMPLATE("Prefabs/frontEnd_equip_mentor_r49");
    FIELDS(mMultiScroller, equipButton, iconButtonImage, btnBlueSprite, btnGreySprite, lableCost, lbEquipButton)
    OPTIONAL_FIELDS(m_CurrencyBalanceAmountLbl, m_TooltipParent, noAvailbleText)
    BUTTONS(OnClickEquip, OnClickTooltip)
}

void EquipMentorController_R49::ShowEquipMentor(const Ptr<WrestlerItem>& wrestler, bool isEquip, Callback<> changed)
{
    UIManager::Instance()->QueuePush(
        prefabName, New<ScreenInfo>(ScreenInfo{{"wrestleritem", wrestler}, {"isEquip", isEquip}, {"set_callback", std::move(changed)}}));
}

Routine EquipMentorController_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    wrestlerItem = info->Get<Ptr<WrestlerItem>>("wrestleritem");
    setMentorCallback = info->TryGet<Callback<>>("set_callback");
    selectedMentorData = nullptr;
    RefreshUI(/*keepPosition=*/false);
    co_await UIScreen::PushRoutine(info);
}
void EquipMentorController_R49::OnFocus()
{
    RefreshUI(/*keepPosition=*/true);
    UIScreen::OnFocus();
}

void EquipMentorController_R49::RefreshUI(bool keepPosition)
{
    PopulateData(keepPosition);
    Write(m_CurrencyBalanceAmountLbl, EngineUtils::FormatTruncateLargeNum(double(PlayerInfoScript::Resources().SoftCurrency())));
    UpdateEquipButton();
}

void EquipMentorController_R49::PopulateData(bool keepPosition)
{
    const std::string selected(selectedMentorData ? selectedMentorData->wrestler->Form->ID : "");
    selectedMentorData = nullptr;
    listMentor = TrainerDataManager::Instance().GetAllMentorCanEquip(*wrestlerItem, RosterSuperstarHubController::MentorEquipCheckGameMode);
    for (const Ptr<MentorItemData>& mentor : listMentor) {
        mentor->IsSelected = !selected.empty() && mentor->mentorState != MentorState::Current && mentor->wrestler->Form->ID == selected;
        if (mentor->IsSelected) selectedMentorData = mentor;
    }
    Switch(noAvailbleText, listMentor.empty());
    mMultiScroller->SetData(
        MentorCollectionRowData::InPairs(listMentor, nullptr, Bind(this, &EquipMentorController_R49::OnClickMentorCallback)));
    mMultiScroller->Reset(keepPosition);
}

void EquipMentorController_R49::OnClickMentorCallback(const Ref<MentorTitle_R49>& tile)
{
    const bool wasSelected = tile->mentorItemData()->IsSelected;
    for (const Ptr<MentorItemData>& mentor : listMentor) mentor->IsSelected = false;
    selectedMentorData = wasSelected ? nullptr : tile->mentorItemData();
    if (selectedMentorData) selectedMentorData->IsSelected = true;
    MentorCollectionRow_R49::InEach(*mMultiScroller, &MentorCollectionRow_R49::UpdateUI);
    UpdateEquipButton();
}

void EquipMentorController_R49::UpdateEquipButton()
{
    const int64_t cost = selectedMentorData ? wrestlerItem->GetCostToSetNewTrainer(selectedMentorData->wrestler) : 0;
    equipButton->SetInteractable(bool(selectedMentorData));
    equipButton->GetComponent<Image>()->SetSprite(selectedMentorData ? btnBlueSprite : btnGreySprite);
    iconButtonImage->SetMaterial(selectedMentorData ? nullptr : PaleLook());
    Write(lableCost, !selectedMentorData ? "0"
                     : cost < 1          ? ZQXLocalization::Get("!!R46_COST_FREE")
                                         : EngineUtils::FormatTruncateLargeNum(double(cost)));
    Write(
        lbEquipButton, ZQXLocalization::Get(selectedMentorData && wrestlerItem->GetMentor() ? "!!R49_REPLACE_BUTTON" : "!!R49_SET_BUTTON"));
}

void EquipMentorController_R49::OnClickTooltip()
{
    UIToolTipController::Instance()->Show(m_TooltipParent, {}, ZQXLocalization::Get("!!R49_CHANGE_MENTOR_TOOLTIP"));
}

// ---- Setting him

void EquipMentorController_R49::OnClickEquip()
{
    if (!selectedMentorData) return;
    EntourageChange::Pay(
        wrestlerItem->GetCostToSetNewTrainer(selectedMentorData->wrestler), Bind(this, &EquipMentorController_R49::AskToSet));
}
void EquipMentorController_R49::AskToSet()
{
    const Callback<> confirm = Bind(this, &EquipMentorController_R49::ConfirmSet);
    if (!selectedMentorData) return;
    if (selectedMentorData->wrestler->AvailableESSlot() > 0)
        return Ask(LKPlayerData::DisableWarningType::SetTrainer, {"!!TRAINERS_SET_TITLE", "!!TRAINERS_SET_CONFIRM"}, confirm);
    BreakTrainerController_R45::ShowBreakTrainerPopup(selectedMentorData->wrestler, wrestlerItem, /*selectToRemove=*/true, confirm);
}

void EquipMentorController_R49::ConfirmSet()
{
    if (!selectedMentorData) return;
    EntourageChange::Pay(
        wrestlerItem->GetCostToSetNewTrainer(selectedMentorData->wrestler), Bind(this, [](EquipMentorController_R49& self) {
            if (!self.selectedMentorData) return;
            EntourageChange::Send(self.wrestlerItem, EntourageChange::kMentorPlace, self.selectedMentorData->wrestler,
                Bind(&self, [](EquipMentorController_R49& screen, bool success) {
                    if (success) screen.StartRoutine(screen.ShowChange());
                }));
        }));
}

Routine EquipMentorController_R49::ShowChange()
{
    const InputLock::Hold lock;
    PlaySound("Sounds/Equip");
    MentorCollectionRow_R49::InEach(*mMultiScroller, &MentorCollectionRow_R49::PlayEquipVFX);
    co_await Seconds(0.7);
    selectedMentorData = nullptr;
    RefreshUI(/*keepPosition=*/true);
    setMentorCallback();
}
