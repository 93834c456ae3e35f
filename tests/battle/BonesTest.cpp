/*
 * Builds small skeletons by hand, disturbs them as an animation would, and checks the pose after
 * the correcting code has run. Mirroring, bone scales and the cloth delay are components that do
 * their work as frames pass, so those tests set the pose and then let frames go by. BoneSet is
 * called directly: it measures two skeletons once and then corrects the current pose on Apply.
 */
#include "battle/fight/ModelParts.h"
#include "battle/fight/SimpleMirrorAnimation.h"
#include "battle/fight/WrestlerAnimOffset.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "tests/support/TestRun.h"

// Corrections of an animated pose.
class Bones : public EngineTest {
protected:
    // The corrections find bones by name, so the names and the nesting are what matters here.
    static Transform& Bone(const char* name, SceneObject& parent, Vector3 position = {})
    {
        Transform& bone = SceneObject::Make(name, &parent).GetTransform();
        bone.SetLocalPosition(position);
        return bone;
    }
    SceneObject& model = SceneObject::Make("Model");
};

TEST_F(Bones, LeftAndRightChangePlaces)
{
    Transform &left = Bone("Puppet_L_Hand", model), &right = Bone("Puppet_R_Hand", model), &head = Bone("Puppet_Head", model);
    SimpleMirrorAnimation& mirror = model.AddComponent<SimpleMirrorAnimation>();
    // With the offsets at zero, what remains is the pure reflection that the table below expects.
    for (MirroredBone& bone : mirror.bones) bone.offset = {};
    const Quaternion l = Quaternion::FromEuler({10, 20, 30}), r = Quaternion::FromEuler({-40, 5, 60}),
                     h = Quaternion::FromEuler({0, 70, 5});
    // A side takes the other's rotation, reflected: across YZ the x and w stay while y and z
    // change sign, across XY the z and w stay. With both set, the result is that of XY alone. The
    // head has no partner and is reflected in place.
    const struct {
        bool yz, xy;
        Quaternion left, right, head;
    } cases[] = {
        {false, false, l, r, h},
        {true, false, {r.x, -r.y, -r.z, r.w}, {l.x, -l.y, -l.z, l.w}, {h.x, -h.y, -h.z, h.w}},
        {true, true, {-r.x, -r.y, r.z, r.w}, {-l.x, -l.y, l.z, l.w}, {-h.x, -h.y, h.z, h.w}},
        {false, true, {-r.x, -r.y, r.z, r.w}, {-l.x, -l.y, l.z, l.w}, {-h.x, -h.y, h.z, h.w}},
    };
    for (const auto& c : cases) {
        mirror.mirrorYZ = c.yz;
        mirror.mirrorXY = c.xy;
        // The mirror writes into the bones themselves, so each case needs the pose afresh, or it
        // would reflect the result of the one before.
        left.SetLocalRotation(l);
        right.SetLocalRotation(r);
        head.SetLocalRotation(h);
        Frames(1);
        EXPECT_EQ(left.GetLocalRotation(), c.left) << c.yz << c.xy;
        EXPECT_EQ(right.GetLocalRotation(), c.right) << c.yz << c.xy;
        EXPECT_EQ(head.GetLocalRotation(), c.head) << c.yz << c.xy;
    }
}

TEST_F(Bones, AModelKeepsItsOwnProportions)
{
    SceneObject& reference = SceneObject::Make("Reference");
    Transform& spineOfReference = Bone("Puppet_Spine", reference, {0, 1, 0});
    // A bone that the model lacks must not disturb the measuring of the others.
    Bone("Only_There", Bone("Puppet_Neck", spineOfReference.GetObject(), {0, 0.5f, 0}).GetObject());
    Transform& spine = Bone("Puppet_Spine", model, {0, 1.25f, 0});
    Transform& neck = Bone("Puppet_Neck", spine.GetObject(), {0, 0.25f, 0});
    BoneSet set;
    set.Measure(reference, model, "Puppet_Spine");

    // The clip puts the bones at the heights of the reference, 1 and 0.5, and Apply has to bring
    // back the model's own 1.25 and 0.25. Both skeletons have 0 in z, so the clip's 1 there comes
    // through.
    spine.SetLocalPosition({0, 1, 0}); // where a clip puts them
    neck.SetLocalPosition({0, 0.5f, 1});
    set.Apply();
    EXPECT_EQ(spine.GetLocalPosition(), Vector3(0, 1.25f, 0));
    EXPECT_EQ(neck.GetLocalPosition(), Vector3(0, 0.25f, 1));
}

TEST_F(Bones, SomeHaveASizeOfTheirOwn)
{
    Transform& head = Bone("Puppet_Head", Bone("Puppet_Spine", model).GetObject());
    model.AddComponent<BoneScaleController>().BoneList = {{"Puppet_Head", 1.5f}, {"Nobody has it", 2}};
    Frames(2);
    EXPECT_EQ(head.GetLocalScale(), Vector3(1.5f, 1.5f, 1.5f));
}

TEST_F(Bones, ClothWaitsUntilTheModelHasSettled)
{
    const Ref<Cloth> cloth = &model.AddComponent<Cloth>();
    model.AddComponent<ClothDelayScript>().frame_count = 5;
    // Three frames are fewer than the five asked for, eight in all are more; the exact frame of
    // the change is left open.
    Frames(3);
    EXPECT_FALSE(cloth->IsComponentEnabled());
    Frames(5);
    EXPECT_TRUE(cloth->IsComponentEnabled());
}
