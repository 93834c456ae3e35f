#include "tutorial/quests/NewbieTorvoQuestTile_R33.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/SeasonEvents.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "net/RequestBuilder.h"
#include "tutorial/NewbieRequests.h"
#include "tutorial/NewbieTorvoQuestData_R33.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialEvent.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using Tile = NewbieTorvoQuestTile_R33;
using State = NewbieTorvoQuestState_R33;

static constexpr const char* kIntro = "Torvo_Quest_Intro_R33";

DESCRIBE(NewbieTorvoQuestTile_R33)
{
    TEMPLATE("Prefabs/frontEnd_newbie_torvoquest_tile_r33");
    FIELDS(objMainContent, objStack, inprogressObjs, claimableObjs, claimedObjs, extraObject, extraPanelPrefab, BGActive, BGClaim, btnHelp,
        btnInfo, txtQuestTitle, txtQuestDescription, txtQuestFillProgress, txtMissionComplete, imgQuestFillProgress, mediumRewardIcon,
        mediumRewardAmount, smallRewardIcon, smallRewardAmount, tweenFadeInReward, tweenFadeOutReward, mClaimTween, mHelpButtonTween,
        buttonHelpScript, helpLabel, btnPanelMain)
    BUTTONS(OnClickedHelp, OnClickedClaim, OnClickedInfo)
}
DESCRIBE(NewbieTorvoQuestTileExtraPanel_R33) { FIELDS(txtGuide) }
DESCRIBE(NewbieTorvoQuestTipsDialogController_R33)
{
    FIELDS(textContent, ExpandButtonPanel)
    BUTTONS(NextTip)
}

// ---- What is given to it

void Tile::Populate(const Ptr<NewbieTorvoQuest_R33>& quest, Place newPlace, Callback<> claimed, Callback<> helped)
{
    if (!mClaimTorvoQuestCallBack) mClaimTorvoQuestCallBack = std::move(claimed);
    if (!mOnClickHelpCallBack) mOnClickHelpCallBack = std::move(helped);
    m_given = quest;
    m_place = newPlace;
    const bool isAtHome = m_place == Place::Home;
    if (btnPanelMain) btnPanelMain->SetInteractable(isAtHome || quest->State == State::Claimable);
    Switch(btnInfo, isAtHome);
    RefreshHelpButton();
    if (!IsComponentRunning()) return; // it shows it once it is there
    m_news.Stop();
    m_news = StartRoutine(ShowNews(*quest));
}

void Tile::OnEnabled()
{
    Follow(this, TutorialEvent::onCompletedBlock, &Tile::OnBlockCompleted);
    Follow(this, ICMultiplayerEvent::onUpdateNewbieTorvoQuestHelp, &Tile::RefreshHelpButton);
    if (m_given) m_news = StartRoutine(ShowNews(*m_given));
}

void Tile::OnBlockCompleted(const std::string& block)
{
    if (block == kIntro) Switch(objMainContent, true);
}

bool Tile::IsModifiedData(const NewbieTorvoQuest_R33& quest) const
{
    return !mQuest || mQuest->ID != quest.ID || mQuest->State != quest.State || ToInt(mQuest->Progress) != ToInt(quest.Progress);
}

// A prize that was taken is celebrated before the tile shows what comes next.
Routine Tile::ShowNews(NewbieTorvoQuest_R33 quest)
{
    const Ptr<NewbieTorvoQuest_R33> known = mQuest ? PlayerInfoScript::Instance()->AllTorvoQuestData.Get(mQuest->ID) : nullptr;
    const bool isJustClaimed = mQuest && mQuest->State == State::Claimable && known && known->State == State::Claimed;
    if (isJustClaimed) {
        co_await RealSeconds(0.4);
        PlayTween(mClaimTween);
        co_await RealSeconds(2);
    }
    Show(quest);
    if (isJustClaimed) mClaimTorvoQuestCallBack();
}

// ---- What it shows

static void DisplayObjects(const List<Ref<SceneObject>>& objects, bool shown)
{
    for (const Ref<SceneObject>& object : objects) Switch(object, shown);
}

void Tile::SetHeight(float height)
{
    GetObject().GetRectTransform().SetSize({GetObject().GetRectTransform().GetRect().width, height});
    if (const Ref<LayoutElement> layout = GetComponent<LayoutElement>()) layout->SetMinHeight(height);
}

void Tile::Show(const NewbieTorvoQuest_R33& quest)
{
    constexpr float SmallCellHeight = 147, ExpandCellHeight = 288;
    mQuest = quest;
    const State state = quest.State;
    const bool isInList = m_place == Place::List, isClaimed = state == State::Claimed;
    if (mClaimTween) mClaimTween->StopAndReset(); // it takes the button away, which the next quest needs
    Switch(objMainContent, !TutorialController::HasInstance() || TutorialController::Instance()->IsBlockComplete(kIntro));
    // The states share some objects, so the present one comes last.
    for (State other : All<State>())
        if (other != state)
            DisplayObjects(other == State::InProgress ? inprogressObjs : other == State::Claimable ? claimableObjs : claimedObjs, false);
    DisplayObjects(state == State::InProgress ? inprogressObjs : state == State::Claimable ? claimableObjs : claimedObjs, true);
    Switch(btnHelp, isInList && state == State::InProgress);
    Switch(objStack, !isInList);
    Switch(BGActive, state != State::Claimable);
    Switch(BGClaim, state == State::Claimable);
    Switch(extraObject, isInList && !isClaimed);
    SetHeight(isInList && !isClaimed ? ExpandCellHeight : SmallCellHeight);
    if (isClaimed) Empty(extraObject);

    const Ptr<NewbieTorvoQuestData_R33> row = quest.QuestData();
    if (!row) return;
    if (isInList && !isClaimed) {
        Ref<NewbieTorvoQuestTileExtraPanel_R33> panel =
            extraObject->GetComponentBelow<NewbieTorvoQuestTileExtraPanel_R33>(Inactive::Include);
        if (!panel) panel = Instantiate(extraPanelPrefab, *extraObject)->GetComponent<NewbieTorvoQuestTileExtraPanel_R33>();
        panel->Populate(quest);
    }
    Write(txtQuestTitle, row->Title());
    Write(txtQuestDescription, row->Task());
    Write(txtMissionComplete, ZQXLocalization::Get("!!DAILY_MISSION_COMPLETE"));
    ShowProgress(quest, row->CompletionValue);
    RefreshRewardDisplay();
}

void Tile::ShowProgress(const NewbieTorvoQuest_R33& quest, float wanted)
{
    const float value = quest.State == State::Claimed ? wanted : quest.Progress;
    if (imgQuestFillProgress) imgQuestFillProgress->SetFillAmount(wanted > 0 ? std::clamp(value / wanted, 0.0f, 1.0f) : 0);
    Write(txtQuestFillProgress, Grouped(value) + "/" + Grouped(wanted));
}

// ---- Its prizes take turns

void Tile::RefreshRewardDisplay()
{
    m_rewards.Stop();
    if (mQuest && IsComponentRunning()) m_rewards = StartRoutine(TurnRewards());
}

Routine Tile::TurnRewards()
{
    constexpr float FADE_DURATION = 3; // s
    const Ptr<NewbieTorvoQuestData_R33> row = mQuest->QuestData();
    for (size_t i = 0; row && !row->Rewards.empty(); i = (i + 1) % row->Rewards.size()) {
        const RewardEntry& reward = *row->Rewards[i];
        for (const Ref<Image>& icon : {mediumRewardIcon, smallRewardIcon})
            if (icon) ItemManager::LoadRewardIcon(icon, reward);
        for (const Ref<Text>& amount : {mediumRewardAmount, smallRewardAmount})
            Write(amount, "x" + ZQXLocalization::GetFormattedNumber(reward.Amount));
        if (row->Rewards.size() == 1) co_return;
        PlayTween(tweenFadeInReward);
        co_await RealSeconds(FADE_DURATION);
        co_await PlayToEnd(tweenFadeOutReward);
    }
}

// ---- Presses

void Tile::RefreshHelpButton()
{
    const bool isGuided = m_given && PlayerInfoScript::SelectedTorvoQuestId() == m_given->ID;
    if (buttonHelpScript) buttonHelpScript->SetInteractable(!isGuided);
    Write(helpLabel, ZQXLocalization::Get(isGuided ? "!!TORVO_SHOWN" : "!!TORVO_SHOW_ME"));
    if (!mHelpButtonTween || m_place != Place::List || !m_given || m_given->State != State::InProgress) return; // it would show itself
    if (isGuided) mHelpButtonTween->StopAndReset();
    else mHelpButtonTween->Play();
}

void Tile::OnClickedHelp()
{
    if (!mQuest) return;
    PlayerInfoScript::SetSelectedTorvoQuestId(mQuest->ID);
    ICMultiplayerEvent::onUpdateNewbieTorvoQuestHelp();
    mOnClickHelpCallBack();
}

void Tile::OnClickedClaim()
{
    if (!mQuest || mQuest->State != State::Claimable || std::exchange(m_isClaiming, true)) return;
    const auto answered = [id = mQuest->ID](Tile& self, bool isClaimed, const Value&) {
        self.m_isClaiming = false;
        if (!isClaimed || PlayerInfoScript::SelectedTorvoQuestId() != id) return;
        PlayerInfoScript::SetSelectedTorvoQuestId("");
        ICMultiplayerEvent::onUpdateNewbieTorvoQuestHelp();
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::ClaimNewbieTorvoQuest(mQuest->ID, Bind(this, answered))->AlsoIfLost());
}

void Tile::OnClickedInfo()
{
    if (!mQuest || mQuest->State == State::Claimed) return;
    if (mQuest->State == State::Claimable) return OnClickedClaim();
    if (m_place == Place::Home) UIManager::Instance()->QueuePush("frontEnd_newbie_torvoquest_list_r33");
}

// ---- Its panels

void NewbieTorvoQuestTileExtraPanel_R33::Populate(const NewbieTorvoQuest_R33& quest)
{
    const Ptr<NewbieTorvoQuestData_R33> row = quest.QuestData();
    Write(txtGuide, row ? ZQXLocalization::Get(row->Guide) : "");
}

void NewbieTorvoQuestTipsDialogController_R33::Populate(const List<std::string>& tips)
{
    mTips = tips;
    mCurrentTipIndex = 0;
    Write(textContent, tips.empty() ? "" : ZQXLocalization::Get(tips[0]));
    Switch(ExpandButtonPanel, tips.size() > 1);
}

void NewbieTorvoQuestTipsDialogController_R33::NextTip()
{
    if (mTips.empty()) return;
    PlaySound("Sounds/Click");
    mCurrentTipIndex = (mCurrentTipIndex + 1) % mTips.size();
    Write(textContent, ZQXLocalization::Get(mTips[mCurrentTipIndex]));
}
