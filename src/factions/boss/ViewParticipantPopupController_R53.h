#pragma once
#include "ui/lists/RankingList.h"
#include "ui/stack/UIScreen.h"

class DropDownMenu;
class FBScoutMissionProgressbarScript_R53;
class Image;
class WrestlerItem;

ENUM(ContributionType, Most = 0, Least, Count)

// Who has sent a superstar to a day of scouting, and who has not.
class ViewParticipantPopupController_R53 : public UIScreen {
    COMPONENT(ViewParticipantPopupController_R53, UIScreen)
public:
    void OnClickSelectContributionOpen();
    void OnClickSelectContributionType(int order);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

private:
    void Populate();
    void PopulateAllMembersSection();

    Ref<FBScoutMissionProgressbarScript_R53> scoutMissionProgressbar;
    Ref<RankingList> ranking;
    Ref<DropDownMenu> orderMenu;
    Ref<Text> orderText;
    Ref<Transform> orderArrow;
    Ref<SceneObject> loadingNote; // until the answer has come
    ContributionType mSelectContribution = ContributionType::Most;
};

struct ViewParticipantPlayerRowData_R53 {
    std::string playerID, playerName, playerRole;
    bool isRecruit = false; // and not yet anything else
    int playerRank = 0, talent = 0;
    Ptr<WrestlerItem> assignedWrestler; // none for who has sent nobody
};
class ViewParticipantPlayerTile_R53 : public RankTile {
    COMPONENT(ViewParticipantPlayerTile_R53, RankTile)
public:
    void Show(const ViewParticipantPlayerRowData_R53& row);

private:
    Ref<Text> roleText, talentText;
    Ref<Image> roleImage, superstarFrame, superstarImage;
    Ref<SceneObject> talentSection;
    Color leaderColor, memberColor; // behind the role
};
