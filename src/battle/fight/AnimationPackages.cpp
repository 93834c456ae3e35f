#include "battle/fight/AnimationPackages.h"

#include "engine/animation/Animator.h"
#include "engine/core/Text.h"

#include <cstdio>

DESCRIBE(AbilityAnimationPackage)
{
    FIELDS(Ability_A, Ability_B, Ability_C, Camera_P1, Camera_P2, Rope)
    FIELDS(Sub_In_A, Sub_In_B, Sub_Loop_A, Sub_Loop_B, Sub_Tap_A, Sub_Tap_B, Sub_Break_A, Sub_Break_B, Sub_Reset_A, Sub_Reset_B)
    FIELDS(CamSub_In_P1, CamSub_In_P2, CamSub_Loop_P1, CamSub_Loop_P2, CamSub_Tap_P1, CamSub_Tap_P2, CamSub_Break_P1, CamSub_Break_P2,
        CamSub_Reset_P1, CamSub_Reset_P2)
}
DESCRIBE(VictoryAnimationPackage)
{
    FIELDS(Victory, Rope, TagVictory_A, TagVictory_B, Camera_Normal, Camera_Tag, Victory_Face, Victory_Face_A, Victory_Face_B)
}
DESCRIBE(IdleAnimationPackage) { FIELDS(Stand_A, Stand_B, Corner_A, Corner_B, Ground_A, Ground_B) }
DESCRIBE(RosterAnimationPackage)
{
    FIELDS(M_Roster_Empty_Idle, Intro_Gen_01_P1, Recruit_Wrestler_Gen_01, Fuse_01, Enhance_01, Evolve_01, Intro_Tag_Dummy01_A,
        Intro_Tag_Dummy01_B, Intro_Tag_Dummy02_A, Intro_Tag_Dummy02_B, Face_Idle, Enhance_01_Face, Fuse_01_Face, Evolve_01_Face)
    FIELDS(Roster_Gen_Idle, Intro_Gen_01_P1_Cam, Intro_Tag_01_Cam, Intro_Gen_01_P2_Cam, Intro_Tag_02_Cam, Recruit_Cam_Gen_01,
        Ring_Intro_Idle, Ring_Intro)
}
DESCRIBE(RosterSharedAnimPackage) { FIELDS(MenuIdles, MenuIntros, IntroTag) }
DESCRIBE(TagIntroAnimationPackage) { FIELDS(TagIntro_A, TagIntro_B, TagIntro_Cam, TagIntro_Cam_P2) }

std::string FormatAbilityIndex(std::string_view prefix, int index, std::string_view suffix)
{
    char digits[16];
    std::snprintf(digits, sizeof digits, "%02d", index);
    return std::string(prefix) + digits + std::string(suffix);
}

AnimationClipOverrides::AnimationClipOverrides(Ptr<AnimatorController> controller) : m_controller(std::move(controller))
{
    if (m_controller) m_pairs = m_controller->GetReplacements();
}

int AnimationClipOverrides::Find(std::string_view clip) const
{
    return m_pairs.FindIndex([&](const ClipReplacement& one) { return one.base->GetName() == clip; });
}

Ptr<AnimationClip> AnimationClipOverrides::Get(std::string_view clip) const
{
    const int place = Find(clip);
    return place < 0 ? nullptr : m_pairs[size_t(place)].replacement;
}

Ptr<AnimationClip> AnimationClipOverrides::GetOriginalClip(std::string_view clip) const
{
    const int place = Find(clip);
    return place < 0 ? nullptr : m_pairs[size_t(place)].base;
}

void AnimationClipOverrides::Set(std::string_view clip, Ptr<AnimationClip> other)
{
    if (const int place = Find(clip); place >= 0) m_pairs[size_t(place)].replacement = std::move(other);
}

void AnimationClipOverrides::Apply() const
{
    if (m_controller) m_controller->SetReplacements(m_pairs);
}

void ReplaceClips(const Ptr<AnimatorController>& controller, const ClipsByName& clips)
{
    AnimationClipOverrides overrides(controller);
    for (const auto& [name, clip] : clips) overrides.Set(name, clip);
    overrides.Apply();
}

// ---- Moves

ClipsByName AbilityAnimationPackage::ForFighters(int slot) const
{
    ClipsByName clips;
    auto add = [&](const char* prefix, const Ptr<AnimationClip>& a, const Ptr<AnimationClip>& b) {
        clips.Set(FormatAbilityIndex(prefix, slot, "_A"), a);
        clips.Set(FormatAbilityIndex(prefix, slot, "_B"), b);
    };
    add("Ability_", Ability_A, Ability_B);
    add("Submission_In_", Sub_In_A, Sub_In_B);
    add("Submission_Loop_", Sub_Loop_A, Sub_Loop_B);
    add("Submission_Tap_", Sub_Tap_A, Sub_Tap_B);
    add("Submission_Break_", Sub_Break_A, Sub_Break_B);
    add("Submission_Reset_", Sub_Reset_A, Sub_Reset_B);
    if (Ability_C) {
        clips.Set(FormatAbilityIndex("Ability_", slot, "_C"), Ability_C);
        clips.Set("Ability_FB_C", Ability_C);
    }
    return clips;
}

ClipsByName AbilityAnimationPackage::ForRig(int slot) const
{
    ClipsByName clips;
    auto add = [&](const char* prefix, const Ptr<AnimationClip>& p1, const Ptr<AnimationClip>& p2) {
        clips.Set(FormatAbilityIndex(prefix, slot, "_Cam_P1"), p1);
        clips.Set(FormatAbilityIndex(prefix, slot, "_Cam_P2"), p2);
    };
    add("Ability_", Camera_P1, Camera_P2);
    add("Submission_In_", CamSub_In_P1, CamSub_In_P2);
    add("Submission_Loop_", CamSub_Loop_P1, CamSub_Loop_P2);
    add("Submission_Tap_", CamSub_Tap_P1, CamSub_Tap_P2);
    add("Submission_Break_", CamSub_Break_P1, CamSub_Break_P2);
    add("Submission_Reset_", CamSub_Reset_P1, CamSub_Reset_P2);
    return clips;
}

ClipsByName IdleAnimationPackage::ForFighters(int slot) const
{
    return {{FormatAbilityIndex("stand_stand_", slot, "A"), Stand_A}, {FormatAbilityIndex("stand_stand_", slot, "B"), Stand_B},
        {FormatAbilityIndex("corner_", slot, "A"), Corner_A}, {FormatAbilityIndex("corner_", slot, "B"), Corner_B}};
}

// ---- Victories

static constexpr std::pair<std::string_view, std::string_view> kVictoryClips[] = {{"Victory", "Gen_Victory_Dummy_0"},
    {"Camera_Normal", "Gen_Victory_Cam_Dummy_0"}, {"Camera_Tag", "Gen_Victory_Cam_Tag_Dummy_0"},
    {"Victory_Face_A", "Gen_Victory_Tag_A_Face_Dummy_0"}, {"Victory_Face_B", "Gen_Victory_Tag_B_Face_Dummy_0"},
    {"TagVictory_A", "Gen_Victory_Tag_A_Dummy_0"}, {"TagVictory_B", "Gen_Victory_Tag_B_Dummy_0"},
    {"Victory_Face", "Gen_Victory_Face_Dummy_0"}, {"Rope", "Gen_Victory_Rope_Dummy_0"}};

std::string VictoryAnimationPackage::GetMappedClipName(std::string_view field)
{
    for (const auto& [name, clip] : kVictoryClips)
        if (field == name) return std::string(clip);
    return {};
}

List<std::pair<std::string_view, Ptr<AnimationClip>>> VictoryAnimationPackage::Clips() const
{
    return {{"Victory", Victory}, {"TagVictory_A", TagVictory_A}, {"TagVictory_B", TagVictory_B}, {"Victory_Face", Victory_Face},
        {"Victory_Face_A", Victory_Face_A}, {"Victory_Face_B", Victory_Face_B}, {"Camera_Normal", Camera_Normal},
        {"Camera_Tag", Camera_Tag}, {"Rope", Rope}};
}

static bool IsOfFirst(std::string_view field) { return field == "TagVictory_A" || field == "Victory_Face_A"; }
static bool IsOfCamera(std::string_view field) { return field.starts_with("Camera_"); }

ClipsByName VictoryAnimationPackage::ForFighters(int side, bool excludeA) const
{
    ClipsByName clips;
    for (const auto& [field, clip] : Clips())
        if (!IsOfCamera(field) && field != "Rope" && !(excludeA && IsOfFirst(field)))
            clips.Set(GetMappedClipName(field) + std::to_string(side), clip);
    return clips;
}

ClipsByName VictoryAnimationPackage::ForRig(int side) const
{
    ClipsByName clips;
    for (const auto& [field, clip] : Clips())
        if (IsOfCamera(field)) clips.Set(GetMappedClipName(field) + std::to_string(side), clip);
    return clips;
}

void VictoryAnimationPackage::Init()
{
    for (const auto& [field, clip] : Clips())
        if (clip) VictoryDict.Set(GetMappedClipName(field), clip);
    initDone = true;
}

void VictoryAnimationPackage::LoadAnimationPackage(const Ref<Animator>& target, int side, bool excludeA)
{
    if (!target) return;
    if (!initDone) Init();
    const std::string rope = GetMappedClipName("Rope"), digit = std::to_string(side);
    ClipsByName clips{{rope + digit, nullptr}};
    for (const auto& [name, clip] : VictoryDict)
        if (name != rope && !(excludeA && name.find("_Tag_A_") != name.npos)) clips.Set(name + digit, clip);
    ReplaceClips(target->GetController(), clips);
}

// ---- The front end

void RosterAnimationPackage::Init()
{
    static constexpr std::pair<const char*, Ptr<AnimationClip> RosterAnimationPackage::*> kClips[] = {
#define CLIP(name) {#name, &RosterAnimationPackage::name},
        FOR_EACH(CLIP, M_Roster_Empty_Idle, Intro_Gen_01_P1, Recruit_Wrestler_Gen_01, Fuse_01, Enhance_01, Evolve_01, Intro_Tag_Dummy01_A,
            Intro_Tag_Dummy01_B, Intro_Tag_Dummy02_A, Intro_Tag_Dummy02_B, Face_Idle, Enhance_01_Face, Fuse_01_Face, Evolve_01_Face,
            Roster_Gen_Idle, Intro_Gen_01_P1_Cam, Intro_Tag_01_Cam, Intro_Gen_01_P2_Cam, Intro_Tag_02_Cam, Recruit_Cam_Gen_01,
            Ring_Intro_Idle, Ring_Intro)
#undef CLIP
    };
    for (const auto& [name, clip] : kClips)
        if (this->*clip) RosterDict.Set(name, this->*clip);
    initDone = true;
}

void RosterAnimationPackage::LoadAnimationPackage(const Ptr<AnimatorController>& controller)
{
    if (!initDone) Init();
    ReplaceClips(controller, RosterDict);
}

void RosterAnimationPackage::LoadAnimationPackage(const List<Ptr<AnimatorController>>& controllers)
{
    for (const Ptr<AnimatorController>& controller : controllers) LoadAnimationPackage(controller);
}
