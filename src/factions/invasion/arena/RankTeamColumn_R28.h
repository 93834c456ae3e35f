#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class LayoutElement;
class RewardEntry;
class Text;
class UITweenController;

// How a team of the faction did in an invasion. The better, the taller.
class RankTeamColumn_R28 : public Component {
    COMPONENT(RankTeamColumn_R28, Component)
public:
    // `rank`: from 1; 4 for a team without a battle. `teamIndex`: 5 for a team of another faction.
    void Populate(int teamIndex, int rank, int points, bool hadBattle, bool isMyTeam);

private:
    Ref<LayoutElement> column;
    Ref<SceneObject> glow, hasBattleObject, noBattleObject, ownTeamBackground;
    Ref<Text> rankText, teamNameText, pointText;
    Ref<Image> rankLogo;
    float decreaseRatio = 20;
};

// What a place in the invasion brings.
class RewardItemPreview_R28 : public Component {
    COMPONENT(RewardItemPreview_R28, Component)
public:
    void Populate(int position, const List<Ptr<RewardEntry>>& rewards); // the position from 1

    Ref<UITweenController> showTween, hideTween;

private:
    Ref<Image> rewardPlaceIcon;
    Ref<Text> rewardPlaceText;
    Ref<SceneObject> prizes, prizeTile;
};
