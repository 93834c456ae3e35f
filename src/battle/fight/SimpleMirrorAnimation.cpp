#include "battle/fight/SimpleMirrorAnimation.h"

#include "battle/fight/WrestlerFightController_R50.h"
#include "engine/scene/Transform.h"

DESCRIBE(MirroredBone) { FIELDS(name, offset) }
DESCRIBE(SimpleMirrorAnimation)
{
    ORDER(90);
    FIELDS(mirrorYZ, mirrorXY, bones)
}

// Bones in the middle come once; of the others the left and the right one stand in for each other.
static constexpr const char* kMiddle[] = {
    "Puppet_Head", "Puppet_Neck", "Puppet_Spine2", "Puppet_Spine1", "Puppet_Spine", "Puppet_Pelvis", "Puppet"};
static constexpr const char* kPairs[] = {"Puppet_?_Clavicle", "Puppet_?_UpArm", "Puppet_?_Forearm", "Puppet_?_Hand", "Puppet_?_Finger0_1",
    "Puppet_?_Finger0_2", "Puppet_?_Finger0_3", "Puppet_?_Finger1_1", "Puppet_?_Finger1_2", "Puppet_?_Finger2_1", "Puppet_?_Finger2_2",
    "Puppet_?_Finger3_1", "Puppet_?_Finger3_2", "Puppet_?_Finger4_1", "Puppet_?_Finger4_2", "Puppet_?_Thigh", "Puppet_?_Calf",
    "Puppet_?_Foot", "Puppet_?_Toe", "Puppet_BN_Eye(?)"};
static constexpr int kMiddleCount = int(std::size(kMiddle));

static int PartnerOf(int place) { return place < kMiddleCount ? place : (place - kMiddleCount) % 2 == 0 ? place + 1 : place - 1; }

SimpleMirrorAnimation::SimpleMirrorAnimation()
{
    for (const char* name : kMiddle) bones.Add({.name = name});
    for (std::string name : kPairs)
        for (char side : {'L', 'R'}) {
            std::string own = name;
            own[own.find('?')] = side;
            bones.Add({.name = own});
        }
}

Ref<Transform> SimpleMirrorAnimation::FindChildObject(const Ref<Transform>& parent, const std::string& name, bool contains)
{
    return WrestlerFightController_R50::FindChildObject(parent, name, contains);
}

Ref<Transform> SimpleMirrorAnimation::ReassignPuppetBone(const std::string& name) const
{
    return FindChildObject(&GetTransform(), name, false);
}

void SimpleMirrorAnimation::OnFirstFrame()
{
    for (MirroredBone& bone : bones) bone.bone = ReassignPuppetBone(bone.name);
}

void SimpleMirrorAnimation::OnFrame()
{
    if (mirrorXY && std::exchange(alreadySet, true)) return;
    if (!mirrorXY) alreadySet = false;
    for (MirroredBone& bone : bones) bone.mirrorXY = mirrorXY;
}

void SimpleMirrorAnimation::OnAfterAnimation()
{
    for (MirroredBone& one : bones)
        if (one.bone) one.rotation = one.bone->GetLocalRotation() * Quaternion::FromEuler(one.offset);
    if (!mirrorYZ && !mirrorXY) return;
    for (int i = 0; i < bones.Count(); i++) {
        const MirroredBone &one = bones[size_t(i)], &partner = bones[size_t(PartnerOf(i))];
        if (!one.bone || !partner.bone) continue; // as animated
        const Quaternion q = partner.rotation;
        one.bone->SetLocalRotation(one.mirrorXY ? Quaternion{-q.x, -q.y, q.z, q.w} : Quaternion{q.x, -q.y, -q.z, q.w});
    }
}
