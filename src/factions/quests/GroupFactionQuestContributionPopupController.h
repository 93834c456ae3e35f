#pragma once
#include "ui/lists/RankingList.h"
#include "ui/stack/UIScreen.h"

class AllianceUserData;
class CanvasGroup;
class DropDownMenu;
class GroupFactionQuest;
class Image;
class Slider;
class Text;
struct GroupFactionQuestContributionData;

// What a member has done for one of the faction's quests.
class GroupFactionQuestContributionDetailTile : public RankTile {
    COMPONENT(GroupFactionQuestContributionDetailTile, RankTile)
public:
    struct Line {
        int rank = 1;
        std::string userId, name;
        int points = 0;
        Ptr<GroupFactionQuest> quest;
    };
    void Show(const Line& line);
    void OnClickTile();
    void OnClickNudge();

private:
    void DrawBell();

    Line m_line;
    Ptr<AllianceUserData> userData; // may be none
    Ref<Text> roleText;
    Ref<Image> questIcon;
    Ref<SceneObject> leaderRoleBG;
    Ref<CanvasGroup> nudgeBell;
};

// One of the faction's quests, and who has done how much for it. Parameter: "QuestIndex", its place in the order of the quests.
class GroupFactionQuestContributionPopupController : public UIScreen {
    COMPONENT(GroupFactionQuestContributionPopupController, UIScreen)
public:
    ENUM_IN_CLASS(Order, Most = 0, Least, Alphabet)
    static void Sort(List<GroupFactionQuestContributionData>& rows, Order order);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnLostFocus() override;
    void OnClickDropDown();
    void PreviouseQuest() { Step(-1); }
    void NextQuest() { Step(1); }
    void OnClickClaimReward();
    void OnClickGoQuest();
    void ShowGroupQuestCurrencyInfo();

    void OnEnabled() override;
    void OnDestroyed() override;

private:
    void Step(int by);
    void Populate();
    void PopulateUI();
    void ShowRows();
    void Follow(const Ptr<GroupFactionQuest>& next);
    void SetOrder(int order);
    void OnOrderChanged(float);
    void OnQuestsUpdated();
    void OnClaimed(const Ptr<GroupFactionQuest>& claimed, bool isGranted);

    Ptr<GroupFactionQuest> quest; // may be none
    int currentQuestIndex = 0;
    Order currentSortState = Order::Most;
    bool isClaiming = false;
    Ref<RankingList> scroller;
    Ref<DropDownMenu> dropDown;
    Ref<Text> dropDownText, questDesc, questProgressText, currencyValue;
    Ref<Image> questIcon, currencyIcon;
    Ref<Slider> questProgress;
    Ref<SceneObject> goQuestBtn, claimedGroup, questCompleteGroup, stepButtons;
};
