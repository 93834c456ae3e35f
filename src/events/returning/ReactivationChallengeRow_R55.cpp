#include "events/returning/ReactivationChallengeRow_R55.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "events/returning/RCManager_R55.h"
#include "events/returning/RCSegmentData.h"
#include "events/returning/ReturningRequests.h"
#include "events/returning/TaskLinks.h"
#include "items/tiles/RewardLayout.h"
#include "net/RequestBuilder.h"
#include "ui/TemplateParts.h"
#include "ui/text/TimerScript_R53.h"
#include "ui/tweens/UITweenController.h"
#include "ui/UIEffectButton.h"

using Row = ReactivationChallengeRow_R55;

DESCRIBE(ReactivationChallengeRow_R55)
{
    FIELDS(taskIndexTxt, taskDescTxt, claimedGr, goBtn, claimBtn, unlockGr, rewardLayoutAuto, unlockTimer, claimBtnEffect)
    OPTIONAL_FIELDS(claimableVfx, taskUnlockedVfx, claimRewardSuccessTween, unlockQuestAudioSource)
    BUTTONS(OnClickClaimButton, OnClickGoButton)
}

ReactivationChallengeRowData::ReactivationChallengeRowData(Ptr<RCEntry> task, int place)
    : entry(std::move(task)), index(place), descFormat(ZQXLocalization::Get(entry->Form->description) + " ({0}/{1})")
{
    DataPopulateCallback = [](Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> data, Ref<SceneObject>) {
        if (const Ref<Row> row = cell->GetComponent<Row>()) row->Populate(As<ReactivationChallengeRowData>(data));
    };
}

void Row::Populate(const Ptr<ReactivationChallengeRowData>& data)
{
    rowData = data;
    Write(taskIndexTxt, ToUpper(ZQXLocalization::Fill("!!R55_RC_POPUP_ROW_TITLE", data->index + 1)));
    WriteDescription();
    rewardLayoutAuto->Populate(data->entry->Form->rewards);
    unlockTimer->SetPrefixFormat(ZQXLocalization::Get("!!R55_UNLOCK_IN_COUNTDOWN"));
    if (m_nameOfGo.empty()) m_nameOfGo = goBtn->GetName();
    goBtn->SetName(data->index == 0 ? "ReactivationTutorialGoButton" : m_nameOfGo); // the lesson finds it so
    UpdateUI(GetState());
}

void Row::WriteDescription()
{
    const RCEntry& task = *rowData->entry;
    Write(taskDescTxt, Format(rowData->descFormat, task.ShownProgress(), task.Form->requirement));
}

Row::State Row::GetState() const
{
    if (!rowData->entry->isUnlocked()) return State::Locked;
    return rowData->entry->isClaimed ? State::Completed : State::Unlocked;
}

void Row::UpdateUI(State state)
{
    const bool isLocked = state == State::Locked, isClaimable = state == State::Unlocked && rowData->entry->IsClaimable();
    Switch(claimBtn, state != State::Completed);
    Switch(goBtn, state == State::Unlocked && !isClaimable);
    Switch(claimableVfx, isClaimable);
    Switch(claimedGr, state == State::Completed);
    Switch(unlockGr, isLocked);
    claimBtnEffect->SetEnabled(state != State::Completed && !isClaimable);
    if (isLocked) unlockTimer->Show(rowData->entry->unlockTime, nullptr);
    else unlockTimer->Hide();
    if (state != State::Unlocked) Switch(taskUnlockedVfx, false);
}

bool Row::IsMatch(const RCEntry& task) const { return rowData && task.Form && rowData->entry->Form->Id == task.Form->Id; }

void Row::OnTaskUnlocked()
{
    if (unlockQuestAudioSource) unlockQuestAudioSource->Play();
    Switch(taskUnlockedVfx, false);
    Switch(taskUnlockedVfx, true); // plays from its start
    UpdateUI(State::Unlocked);
}

void Row::OnTaskClaimable()
{
    WriteDescription();
    UpdateUI(State::Unlocked);
}

// ---- Its buttons

void Row::OnClickClaimButton()
{
    if (rowData && rowData->entry->IsClaimable()) Multiplayer::ExecuteWithBlocking(Multiplayer::ClaimRcReward(rowData->entry->Form->Id));
}

void Row::OnClaimed()
{
    Switch(claimRewardSuccessTween, true);
    PlayTween(claimRewardSuccessTween, Bind(this, [claimed = rowData](Row& self) {
        Switch(self.claimRewardSuccessTween, false);
        if (self.rowData == claimed) self.UpdateUI(self.GetState()); // the list may have given the row to another task
    }));
}

void Row::OnClickGoButton()
{
    if (rowData) GoToTask(rowData->entry->Form);
}
