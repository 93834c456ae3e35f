#pragma once
#include "engine/animation/AnimatorController.h"
#include "engine/core/Map.h"
#include "engine/scene/Component.h"

class Animator;

// What a controller plays in place of its own clips, which are found by their names. Changes count once they are applied.
class AnimationClipOverrides {
public:
    explicit AnimationClipOverrides(Ptr<AnimatorController> controller);
    Ptr<AnimationClip> Get(std::string_view clip) const; // none for the controller's own
    void Set(std::string_view clip, Ptr<AnimationClip> other);
    Ptr<AnimationClip> GetOriginalClip(std::string_view clip) const;
    void Apply() const;

private:
    int Find(std::string_view clip) const;

    Ptr<AnimatorController> m_controller;
    List<ClipReplacement> m_pairs;
};

// Clips by the names of those whose place they take. A controller that all superstars share plays clips that only have names;
// packages bring the real ones.
using ClipsByName = Map<std::string, Ptr<AnimationClip>>;
void ReplaceClips(const Ptr<AnimatorController>& controller, const ClipsByName& clips); // an empty clip brings the controller's own back

// The clips of one move.
class AbilityAnimationPackage : public Component {
    COMPONENT(AbilityAnimationPackage, Component)
public:
    ClipsByName ForFighters(int slot) const;
    ClipsByName ForRig(int slot) const;

    Ptr<AnimationClip> Ability_A, Ability_B, Ability_C, Camera_P1, Camera_P2, Rope;
    Ptr<AnimationClip> Sub_In_A, Sub_In_B, Sub_Loop_A, Sub_Loop_B, Sub_Tap_A, Sub_Tap_B, Sub_Break_A, Sub_Break_B, Sub_Reset_A, Sub_Reset_B;
    Ptr<AnimationClip> CamSub_In_P1, CamSub_In_P2, CamSub_Loop_P1, CamSub_Loop_P2, CamSub_Tap_P1, CamSub_Tap_P2, CamSub_Break_P1,
        CamSub_Break_P2, CamSub_Reset_P1, CamSub_Reset_P2;
};

// How a side celebrates.
class VictoryAnimationPackage : public Component {
    COMPONENT(VictoryAnimationPackage, Component)
public:
    // `excludeA`: another package serves the first of a tag team.
    ClipsByName ForFighters(int side, bool excludeA) const;
    ClipsByName ForRig(int side) const;
    static std::string GetMappedClipName(std::string_view field);                    // without the side's digit; empty for unknown fields
    void Init();                                                                     // collects the clips
    void LoadAnimationPackage(const Ref<Animator>& target, int side, bool excludeA); // all that the target's controller has

    Ptr<AnimationClip> Victory, Rope, TagVictory_A, TagVictory_B, Camera_Normal, Camera_Tag, Victory_Face, Victory_Face_A, Victory_Face_B;
    ClipsByName VictoryDict; // by the names that the fields are mapped to
    bool initDone = false;

private:
    List<std::pair<std::string_view, Ptr<AnimationClip>>> Clips() const; // by field
};

// How two superstars of certain sizes stand.
class IdleAnimationPackage : public Component {
    COMPONENT(IdleAnimationPackage, Component)
public:
    ClipsByName ForFighters(int slot) const;

    Ptr<AnimationClip> Stand_A, Stand_B, Corner_A, Corner_B, Ground_A, Ground_B;
};

// What a superstar does in the front end and at the entrance. Each field replaces the clip of its name.
class RosterAnimationPackage : public Component {
    COMPONENT(RosterAnimationPackage, Component)
public:
    void Init(); // collects the clips
    void LoadAnimationPackage(const Ptr<AnimatorController>& controller);
    void LoadAnimationPackage(const List<Ptr<AnimatorController>>& controllers);

    Ptr<AnimationClip> M_Roster_Empty_Idle, Intro_Gen_01_P1, Recruit_Wrestler_Gen_01, Fuse_01, Enhance_01, Evolve_01, Intro_Tag_Dummy01_A,
        Intro_Tag_Dummy01_B, Intro_Tag_Dummy02_A, Intro_Tag_Dummy02_B, Face_Idle, Enhance_01_Face, Fuse_01_Face, Evolve_01_Face;
    ClipsByName RosterDict;
    Ptr<AnimationClip> Roster_Gen_Idle, Intro_Gen_01_P1_Cam, Intro_Tag_01_Cam, Intro_Gen_01_P2_Cam, Intro_Tag_02_Cam, Recruit_Cam_Gen_01,
        Ring_Intro_Idle, Ring_Intro;
    bool initDone = false;
};

class RosterSharedAnimPackage : public Component {
    COMPONENT(RosterSharedAnimPackage, Component)
public:
    List<Ptr<AnimationClip>> MenuIdles, MenuIntros, IntroTag;
    ClipsByName RosterDict;
};

// The entrance of a tag team.
class TagIntroAnimationPackage : public Component {
    COMPONENT(TagIntroAnimationPackage, Component)
public:
    Ptr<AnimationClip> TagIntro_A, TagIntro_B, TagIntro_Cam, TagIntro_Cam_P2;
};

std::string FormatAbilityIndex(std::string_view prefix, int index, std::string_view suffix); // at least two digits
