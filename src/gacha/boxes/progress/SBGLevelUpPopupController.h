#pragma once
#include "engine/core/Routine.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class AudioSource;
class SBGLevelBar;
class SBGLevelUpBonusEntry;
class Text;
class UITweenController;

// A social box has risen since the player saw it last: through every level, with the boosts that they bring. Parameters: "NewPoint",
// "LastPoint". The profile keeps what he has seen here.
class SBGLevelUpPopupController : public UIScreen {
    COMPONENT(SBGLevelUpPopupController, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_sbg_levelup_popup";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { Continue(); }
    void Continue();
    void OnClickSkip();

    Ref<Text> levelNumber;
    Ref<SBGLevelBar> levelProgress;
    Ref<SceneObject> trailEffect; // a light on the end of the bar
    Ref<UITweenController> tweenLevelUpEffect, tweenNumberUpEffect;
    Ref<SBGLevelUpBonusEntry> pfbItemBonus;
    Ref<SceneObject> parentItemBonus, skipButton;
    Ref<AudioSource> raisingItemSFX;
    Ptr<AudioClip> finishedRaisingItemSFX;

private:
    using Level = SBGSegmentData::LevelData;

    Level LevelOf(int points) const;
    Routine Rise();
    Routine MoveTo(float points);
    Routine Burst(int level);
    void PlaceTrail(float points, float seconds);
    Routine ShowBoosts();
    void ShowBoost(const std::string& boostID);
    void Finish();

    Ptr<SBGSegmentData> segment;
    int _lastPoint = 0, newPoint = -1;
    bool isSkiped = false;
    List<std::string> ItemBonus; // boosts
    RoutineHandle m_rise, m_boosts;
};
