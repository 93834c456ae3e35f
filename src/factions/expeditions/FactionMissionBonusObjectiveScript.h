#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class BonusObjectiveIconScript;
class BonusObjectiveTierReturnInfo;
class FactionBonusObjectivePoolData;
class FactionMissionResponseData;
class Image;
class Text;
class UITweenController;

// The bar that shows how far a selection gets in one of a mission's bonus objectives: what it earns, and what the next step takes.
class FactionMissionBonusObjectiveScript : public Component {
    COMPONENT(FactionMissionBonusObjectiveScript, Component)
public:
    void Init(int objective, const List<std::string>& superstars, const Ptr<FactionMissionResponseData>& mission);
    void OnChangeListSS(const List<std::string>& superstars, bool isFirstFill);

    void ShowBonusObjectiveToolTip();     // what the next step asks for
    void ShowFactionBonusObjectiveInfo(); // all steps

    void OnDisabled() override;

private:
    void ShowNext();
    void SetCurrentUI(int tier);
    Routine DoShowMultipleTierUpAnim(int from, int to, bool isTop);
    void DoTierMove();
    void DropOldPanel();

    Ref<Text> boType, currentTitleText, currentRewardText, nextRewardText, nextRequireTitleText, nextRequireText, unlockAtTierText;
    Ref<Image> currentRewardImage, nextRewardImage;
    Ref<BonusObjectiveIconScript> requirementIcon;
    Ref<SceneObject> currentTierObj, nextTierObj, maxedoutObj, missionUnavailable, unlockAtTier, toolTipPos;
    Ref<UITweenController> TierUpMoveInTween, TierUpMoveOutTween, TierUpLightEffectTween, MaxOutMoveInTween, MaxOutLightEffectTween,
        currentMoveTween, requireChangeTween;

    Ptr<FactionBonusObjectivePoolData> boData;
    Ptr<FactionMissionResponseData> missionRespondData;
    Ptr<BonusObjectiveTierReturnInfo> boReturnInfo;
    List<std::string> listSS;
    int boId = 0;
    int currentTier = -1; // as shown; -1: nothing yet
    RoutineHandle m_steps;
    Ref<SceneObject> m_oldPanel;
};
