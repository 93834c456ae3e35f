#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class AbilityTeammateScript_R53;
class BossBreakerData;
class BossBreakerStateUI;
class BossModePlayerInfo;
class Image;
class ScoutBoss_Battle_Dead_Popup;
class ZQXText;
enum class ScoutBoss_Teammmate_State : int;

// A teammate who fights on, as the fallen player sees it: face, health, moves, boss breaker.
class ScoutBoss_TeammateTemplate_In_DeadPopup_Script : public Component {
    COMPONENT(ScoutBoss_TeammateTemplate_In_DeadPopup_Script, Component)
public:
    void Populate(const Ref<ScoutBoss_Battle_Dead_Popup>& popup, const Ptr<BossModePlayerInfo>& player);
    void UpdateTeammateStateUI(ScoutBoss_Teammmate_State state);
    void UpdateHPBar(int currentHP, int maxHP);
    void OnClickBossbreakerMoveImage(); // what its boss breaker does
    void OnDestroyed() override;

    Ref<Image> SSImage, bossbreakerTimerImage, bossbreakerImage, hpProgressBarValue;
    Ref<SceneObject> defeatedImage, disconnectedImage, connectingImage, grayImage, bossbreakerGrayImage, objBossbreaker;
    Ref<ZQXText> SSHPText;
    List<Ref<AbilityTeammateScript_R53>> listMoveScripts;
    Ptr<BossModePlayerInfo> playerInfo;

private:
    void OnBreakerProgress(float progress);
    void OnBreakerReady(bool isReady);

    Ref<ScoutBoss_Battle_Dead_Popup> popupScript;
    Ptr<BossBreakerData> m_breaker;
    int m_breakerLevel = 0;
    Ptr<BossBreakerStateUI> bossBreakerStateUI;
};
