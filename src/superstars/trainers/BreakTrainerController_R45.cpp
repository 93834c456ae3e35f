#include "superstars/trainers/BreakTrainerController_R45.h"

#include "app/profile/SilencedQuestion.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "net/RequestBuilder.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/BreakTrainerTile_R45.h"
#include "superstars/trainers/EntourageChange.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(BreakTrainerController_R45)
{
    TEMPLATE("Prefabs/frontEnd_break_trainer_r45");
    FIELDS(listTraineeContent, traineeTile, headerText, contentText, breakButton, breakCostTexts)
    OPTIONAL_FIELDS(trainerTile, selectedText, breakButtonOverlay, breakTextButtons)
    BUTTONS(OnTapBreakTrainer, OnTapCancelBreak)
}

void BreakTrainerController_R45::ShowBreakTrainerPopup(
    const Ptr<WrestlerItem>& trainer, const Ptr<WrestlerItem>& trainee, bool selectToRemove, Callback<> broken, Callback<> cancelled)
{
    UIManager::Instance()->QueuePush("frontEnd_break_trainer_r45",
        New<ScreenInfo>(ScreenInfo{{"wrestler_item", trainer}, {"break_callback", std::move(broken)},
            {"cancel_break_callback", std::move(cancelled)}, {"select_to_remove", selectToRemove}, {"trainee", trainee}}),
        /*showOnTop=*/true);
}

Routine BreakTrainerController_R45::PushRoutine(Ptr<ScreenInfo> info)
{
    trainer = info->Get<Ptr<WrestlerItem>>("wrestler_item");
    trainee = info->TryGet<Ptr<WrestlerItem>>("trainee");
    onBreakCallback = info->TryGet<Callback<>>("break_callback");
    onCancelCallback = info->TryGet<Callback<>>("cancel_break_callback");
    isSelectToRemove = info->Get<bool>("select_to_remove");
    m_isBroken = false;
    UpdateUI();
    co_await UIScreen::PushRoutine(info);
}

// The back key closes it, too, and the one who asked must hear of that.
Routine BreakTrainerController_R45::PopRoutine()
{
    co_await UIScreen::PopRoutine();
    const Callback<> answer = m_isBroken ? onBreakCallback : onCancelCallback;
    onBreakCallback = onCancelCallback = nullptr;
    answer();
}

std::string BreakTrainerController_R45::NameOfTrainee() const { return trainee ? trainee->Form->Name() : ""; }

void BreakTrainerController_R45::UpdateUI()
{
    if (trainerTile) trainerTile->PopulateTrainee(trainer, nullptr);

    Empty(listTraineeContent);
    lstTraineeTitle.clear();
    for (const Ptr<WrestlerItem>& owned : trainer->GetListTrainee()) {
        const auto tile = Instantiate(traineeTile, listTraineeContent)->GetComponent<BreakTrainerTile_R45>();
        tile->PopulateTrainee(owned, Bind(this, &BreakTrainerController_R45::Select));
        lstTraineeTitle.Add(tile);
    }
    const int leaving = isSelectToRemove ? std::min(trainer->traineeIds.Count(), 1) : std::max(trainer->traineeIds.Count() - 1, 0);
    costBreak = trainer->Form->ContractBreakCost() * leaving;
    for (const Ref<Text>& label : breakCostTexts) Write(label, EngineUtils::FormatTruncateLargeNum(double(costBreak)));

    const std::string_view mode = isSelectToRemove ? "REMOVE" : "KEEP";
    Write(headerText, ZQXLocalization::Get(Format("!!R45_{0}_CONTRACT_HEADER", mode)));
    Write(contentText, ZQXLocalization::Fill(Format("!!R45_{0}_CONTRACT_CONTENT", mode), NameOfTrainee()));
    for (const Ref<Text>& label : breakTextButtons)
        Write(label, ZQXLocalization::Get(isSelectToRemove ? "!!R45_BREAK_BUTTON" : "!!R45_BREAK_ALL_BUTTON"));
    Select(nullptr);
}

// The one who is picked already is let go again.
void BreakTrainerController_R45::Select(const Ref<BreakTrainerTile_R45>& tile)
{
    selectedTrainee = tile == selectedTrainee ? nullptr : tile;
    const bool isPicked = bool(selectedTrainee);
    Write(selectedText,
        ZQXLocalization::Fill(isSelectToRemove ? "!!R45_SELECT_TO_REMOVE_CONTRACT" : "!!R45_SELECT_TO_KEEP_CONTRACT", isPicked ? 1 : 0));
    for (const Ref<BreakTrainerTile_R45>& each : lstTraineeTitle) each->UpdateSelectStatus(selectedTrainee, isSelectToRemove);
    Switch(breakButton, isPicked || !breakButtonOverlay);
    Switch(breakButtonOverlay, !isPicked);
}

void BreakTrainerController_R45::OnTapBreakTrainer()
{
    if (!selectedTrainee)
        return Tell("!!TRAINERS_PICK_ONE_TITLE", isSelectToRemove ? "!!TRAINERS_PICK_ONE_TO_REMOVE" : "!!TRAINERS_PICK_ONE_TO_KEEP");
    const Callback<> pay = Bind(this,
        [](BreakTrainerController_R45& self) { EntourageChange::Pay(self.costBreak, Bind(&self, &BreakTrainerController_R45::Send)); });
    if (!isSelectToRemove) return pay();
    Ask(LKPlayerData::DisableWarningType::BreakTrainer,
        {"!!R45_CONFIRM_BREAK_POPUP_TITLE",
            ZQXLocalization::Fill("!!R45_CONFIRM_BREAK_POPUP_CONTENT", NameOfTrainee(), selectedTrainee->GetWrestler()->Form->Name())},
        pay);
}

void BreakTrainerController_R45::Send()
{
    if (!selectedTrainee) return;
    const Ptr<WrestlerItem>& picked = selectedTrainee->GetWrestler();
    List<std::string> leaving;
    if (isSelectToRemove) leaving.Add(std::string(picked->Form->ID));
    else // one who has evolved may still be listed by an older id
        for (const std::string& id : trainer->traineeIds) {
            const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id);
            if (row && row->GroupID() != picked->Form->GroupID()) leaving.Add(id);
        }
    const auto done = [](BreakTrainerController_R45& self, bool success, const Value&) {
        if (!success) return;
        self.m_isBroken = true;
        self.Back();
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::RemoveTraineeR45(std::string(trainer->Form->ID), leaving, Bind(this, done)));
}
