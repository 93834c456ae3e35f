#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/Completion.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"

class AudioClip;
class Image;
class PlayerState;
class RawImage;
class Sprite;
class UITweenController;
class WrestlerData;
class ZQXText;
enum class SpecialMatchType : int;

// The names of a side.
struct IntroNamePlate {
    RECORD(IntroNamePlate)
    Ref<ZQXText> P1_Name, P1_Title, P2_Name, P2_Title, Special_Name;
    Ref<Image> P1_GlowA, P1_GlowB, P2_GlowA, P2_GlowB; // in the superstars' colours
    Ref<SceneObject> Unlinked, Linked;                 // two names, or that of a famous team
    bool isLinked = false;
};

// Everybody who stands against a faction's boss.
struct IntroNamePlateFB {
    RECORD(IntroNamePlateFB)
    Ref<SceneObject> group1v1;
    List<Ref<SceneObject>> listPlayerName;
    List<Ref<ZQXText>> listTxtName, listTxtTitle;
};

// Those who enter together, each with his tween.
struct IntroTweenSet {
    RECORD(IntroTweenSet)
    List<Ref<UITweenController>> ShowTweens;
};

// The course of the entrances in one kind of match.
struct IntroTweenUnit {
    RECORD(IntroTweenUnit)
    List<IntroTweenSet> TweenSets;
    List<Ref<UITweenController>> VSTweens; // between two sets
    Ref<UITweenController> HideTween, HideTween2;
    IntroNamePlate Team_1, Team_2;
};

struct IntroWrestlerColor {
    RECORD(IntroWrestlerColor)
    std::string color_type;
    Color color_value;
};

// Leads through the opening of a battle: the superstars enter one after the other under their names, then the fight begins. A
// tap skips the rest. However it ends, the battle is told once.
class IntroPanelController : public Component {
    COMPONENT(IntroPanelController, Component)
public:
    static Ref<IntroPanelController> Current(); // none when no panel is shown

    // `loaded` runs when there is something to see.
    void PlayWrestlerEntranceSequence(Completion<> done, Completion<> loaded);
    void SetupSpecialNamePlates(const std::string& name, int team); // 0 the player's, 1 the opponent's
    void SetCurrentAnimationDone() { mActiveAnimCount--; }
    void SetCurrentTweenDone() { mActiveTweenCount--; }
    void SetVSTweenDone() { mVSTweenDone = true; }
    Color SetupNamePlateColor(const std::string& colorType) const; // cyan for unknown ones

    void OnFrame() override;

    IntroTweenUnit SingleMatchUnit, TagMatchUnit, TripleThreatUnit, FatalFourwayUnit, SixMenTagMatchUnit, SurvivalMatchUnit;
    IntroNamePlateFB FBMatchUnits;
    Ref<Image> image_Survival;
    Ptr<Sprite> icon_ScoringMatch, icon_Survival;
    Ref<SceneObject> TextSkip, autoplayTemplate;
    Ref<Transform> autoplayNode;
    Ref<UITweenController> lowrezHideBackgroundTween;
    List<Ref<RawImage>> RenderTargets;                         // show the cameras of entrances
    bool EnableJointTagIntro = false;                          // tag teams enter together
    float ForceIntervalFigherTweens = 0.2f, ForceInterval = 0; // s between two superstars, and before the end
    Ptr<AudioClip> CrowdStartSound;
    List<IntroWrestlerColor> wrestler_color_list;

private:
    IntroTweenUnit& GetTweenUnit(SpecialMatchType match);
    Routine IntroSequence(bool isTag);
    Routine ForceStart();
    void Show(int step, bool isTag);
    void SetupAutoPlay();
    void SetupSurvivalBadge();
    void SetupNamePlates();
    void NameNextFoe(int index);
    void SetupBossPlates();
    void FinishIntro();
    void CallbackAfterEntrance();

    Completion<> mSequenceDoneCallback, mLoadDoneCallback;
    RoutineHandle m_sequence;
    IntroTweenUnit* mCurrentSeq = nullptr; // set when the plates are filled
    IntroTweenUnit m_emptyUnit;
    int mActiveTweenCount = 0, mActiveAnimCount = 0;
    bool mVSTweenDone = false, mIntroCompleted = false, m_isOver = false;
};

CONTROLLER_LOADER(IntroPanelLoader, IntroPanelController, "Battle/IntroPanel")
