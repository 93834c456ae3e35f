#include "battle/fight/WrestlerAnimOffset.h"

#include "app/startup/SceneFlowManager.h"
#include "battle/fight/FemaleAnimData.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/rules/Enums.h"
#include "battle/session/LKGame_R50.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "superstars/stage/FrontEndWrestlerLoader.h"

DESCRIBE(BoneOffset)
{
    ORDER(100); // before the camera follows
    FIELDS(Align)
    OPTIONAL_FIELDS(TargetWrestlerPrefab)
}
DESCRIBE(WrestlerAnimOffset) {}
DESCRIBE(FemaleWrestlerAnimOffset) { FIELDS(shouldUpdateOffsetPosition, magnitude) }
DESCRIBE(FemaleWrestlerAnimOffsetEntrance) {}
DESCRIBE(BoneScale) { FIELDS(BoneName, Value) }
DESCRIBE(BoneScaleController)
{
    ORDER(110);
    FIELDS(BoneList)
}

// ---- Sets of bones

static void ForEachBone(SceneObject& top, const auto& call)
{
    if (!top.IsActive()) return;
    call(top);
    for (const Ref<SceneObject>& child : top.Children()) ForEachBone(*child, call);
}

void BoneSet::Measure(SceneObject& reference, SceneObject& model, const std::string& top)
{
    m_bones.clear();
    const Ref<SceneObject> from = FindBelow(reference, top), to = FindBelow(model, top);
    if (!from || !to) return;
    ForEachBone(*from, [&](SceneObject& bone) {
        const Ref<SceneObject> own = FindBelow(*to, bone.GetName());
        if (!own || !own->IsActive()) return;
        const Transform &a = bone.GetTransform(), &b = own->GetTransform();
        m_bones.Add(
            {&own->GetTransform(), b.GetLocalPosition() - a.GetLocalPosition(), b.GetLocalRotation() * a.GetLocalRotation().Inverse()});
    });
}

void BoneSet::Apply() const
{
    for (const Bone& one : m_bones) {
        if (!one.bone) continue;
        one.bone->SetLocalPosition(one.bone->GetLocalPosition() + one.position);
        one.bone->SetLocalRotation(one.bone->GetLocalRotation() * one.rotation);
    }
}

// ---- All kinds

void BoneOffset::Init()
{
    Ref<SceneObject>& reference = Reference();
    if (!reference) {
        if (!TargetWrestlerPrefab && Template::Exists("_Face/Face_Avatar")) TargetWrestlerPrefab = Template::Load("_Face/Face_Avatar");
        if (!TargetWrestlerPrefab) return; // tried again in the next frame
        if (SceneFlowManager::InBattleScene() && WrestlerFightController_R50::Instance())
            reference = Instantiate(TargetWrestlerPrefab, &WrestlerFightController_R50::Instance()->GetObject());
        else if (SceneFlowManager::InFrontEnd() && FrontEndWrestlerLoader::Instance())
            reference = Instantiate(TargetWrestlerPrefab, &FrontEndWrestlerLoader::Instance()->GetObject());
    }
    if (!reference) return;
    Measure(*reference);
    mInitDone = true;
}

void BoneOffset::OnAfterAnimation()
{
    if (!mInitDone) Init();
    if (mInitDone && Align) Correct();
}

std::string BoneOffset::PlayingClip() const
{
    const Ref<Animator> animator = GetComponent<Animator>();
    const List<Ptr<AnimationClip>> clips = animator ? animator->GetPlayingClips() : List<Ptr<AnimationClip>>();
    return clips.empty() || !clips[0] ? std::string() : clips[0]->GetName();
}

// ---- Any model

Ref<SceneObject>& WrestlerAnimOffset::Reference()
{
    static Ref<SceneObject> FacialTargetObj;
    return FacialTargetObj;
}
void WrestlerAnimOffset::Measure(SceneObject& reference) { m_face.Measure(reference, GetObject(), "Puppet_BN_Face"); }
void WrestlerAnimOffset::Correct() { m_face.Apply(); }

// ---- Women's models in the ring

Ref<SceneObject>& FemaleWrestlerAnimOffset::Reference()
{
    static Ref<SceneObject> FacialTargetObj;
    return FacialTargetObj;
}

void FemaleWrestlerAnimOffset::Measure(SceneObject& reference)
{
    m_spine.Measure(reference, GetObject(), "Puppet_Spine");
    m_neck.Measure(reference, GetObject(), "Puppet_Neck");
}

bool FemaleWrestlerAnimOffset::IsFemaleAnims(const std::string& clip)
{
    return FemaleAnimDataManager::Instance().GetRingAnimsList().Contains(clip);
}
bool FemaleWrestlerAnimOffset::IsFemaleAbilityAnims(const std::string& clip)
{
    return FemaleAnimDataManager::Instance().GetAbilityAnimsList().Contains(clip);
}
bool FemaleWrestlerAnimOffset::ShouldFixFaceOffsetForFemale(const std::string& clip)
{
    return FemaleAnimDataManager::Instance().GetOffsetFaceAnimsList().Contains(clip);
}

void FemaleWrestlerAnimOffset::Correct()
{
    const std::string clip = PlayingClip();
    if (clip.empty()) return;
    if (SceneFlowManager::InBattleScene() && WrestlerFightController_R50::Instance()) {
        if (std::exchange(oldAnim, clip) != clip) OnClipChanged();
        if (shouldUpdateOffsetPosition)
            GetTransform().SetPosition(oldPosition + (shouldFixOffsetPosition ? direction * magnitude : Vector3()));
    }
    if (ShouldFixFaceOffsetForFemale(clip)) FixOffsetFace();
    if (!IsFemaleAnims(clip)) FixOffsetShoulder();
}

void FemaleWrestlerAnimOffset::OnClipChanged()
{
    const WrestlerFightController_R50& fight = *WrestlerFightController_R50::Instance();
    const List<Ref<WrestlerModel>>& others = fight.WrestlersByType[size_t(-fight.DrivingPlayer)];
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const int place = game ? game->currentOpponentIndex : 0;
    const Ref<WrestlerModel> opponent = place < others.Count() ? others[size_t(place)] : nullptr;
    const Ref<SceneObject> own = FindChild(GetObject(), "Puppet"), other = opponent ? FindChild(opponent->GetObject(), "Puppet") : nullptr;
    shouldFixOffsetPosition = !IsFemaleAbilityAnims(oldAnim);
    if (!own || !other) return;
    const Vector3 way = other->GetTransform().GetPosition() - own->GetTransform().GetPosition();
    direction = way == Vector3() ? way : way.Normalized();
    direction.y = 0;
}

// ---- Women's models at entrances

Ref<SceneObject>& FemaleWrestlerAnimOffsetEntrance::Reference()
{
    static Ref<SceneObject> FacialTargetObj;
    return FacialTargetObj;
}

void FemaleWrestlerAnimOffsetEntrance::Measure(SceneObject& reference)
{
    m_spine.Measure(reference, GetObject(), "Puppet_Spine");
    m_left.Measure(reference, GetObject(), "Puppet_L_Clavicle");
    m_right.Measure(reference, GetObject(), "Puppet_R_Clavicle");
}

bool FemaleWrestlerAnimOffsetEntrance::ShouldIgnoreOffset(const std::string& clip)
{
    return FemaleAnimDataManager::Instance().GetEntranceAnimsList().Contains(clip);
}

void FemaleWrestlerAnimOffsetEntrance::Correct()
{
    const std::string clip = PlayingClip();
    if (clip.empty()) return;
    if (IsActionForTut(clip)) {
        m_left.Apply();
        m_right.Apply();
    } else if (!ShouldIgnoreOffset(clip)) m_spine.Apply();
}

// ---- Sizes

void BoneScaleController::OnFirstFrame()
{
    for (const BoneScale& one : BoneList)
        if (const Ref<SceneObject> bone = FindBelow(GetObject(), one.BoneName)) BoneListArray.Add(&bone->GetTransform());
        else BoneListArray.Add(nullptr);
}

void BoneScaleController::OnAfterAnimation()
{
    for (int i = 0; i < BoneListArray.Count(); i++) {
        const float value = BoneList[size_t(i)].Value;
        if (BoneListArray[size_t(i)]) BoneListArray[size_t(i)]->SetLocalScale({value, value, value});
    }
}
