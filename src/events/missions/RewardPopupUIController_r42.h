#pragma once
#include "engine/core/List.h"
#include "engine/ui/RecyclingList.h"
#include "ui/stack/UIScreen.h"

class RewardEntry;
class RewardTileScript;
class Text;

// What the player has just claimed:
//
//     UIManager::Instance()->QueuePush("frontEnd_reward_popup_r42", New<ScreenInfo>(ScreenInfo{{"key_ListRewardEntry", rewards}}));
//
// Also "key_PopupTitle" and "key_ButtonLabel" (text keys), and "call_back_close_popup" (Callback<>) for when it closes.
class RewardPopupUIController_r42 : public UIScreen, public RecyclingListSource {
    COMPONENT(RewardPopupUIController_r42, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;

    int GetNumberOfCells(RecyclingList&) override { return data.Count(); }
    float GetCellViewSize(RecyclingList&, int) override { return kCellLength; }
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;

    // Parts of the template
    Ref<Text> title, buttonLabel;
    Ref<RecyclingList> scroller;
    Ref<RecyclingCell> pfbRewardTileCellView;

private:
    static constexpr float kCellLength = 150;
    void ShowRewards();

    List<Ptr<RewardEntry>> data;
    Callback<> callbackClose;
};

// One of them.
class RewardPopupRewardTileCellView : public RecyclingCell {
    COMPONENT(RewardPopupRewardTileCellView, RecyclingCell)
public:
    void SetData(const Ptr<RewardEntry>& reward);

    Ref<RewardTileScript> rewardTileScript;
};
