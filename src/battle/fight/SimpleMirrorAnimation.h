#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// A bone, and what is read and written of it.
struct MirroredBone {
    RECORD(MirroredBone)
    std::string name;
    Vector3 offset{1, 1, 1}; // degrees, added to what is read
    Ref<Transform> bone;     // none when the model lacks it
    bool mirrorXY = false;   // else across the other plane
    Quaternion rotation;
};

// Shows the animated pose mirrored: each left bone gets the rotation of its right counterpart, and the other way round.
class SimpleMirrorAnimation : public Component {
    COMPONENT(SimpleMirrorAnimation, Component)
public:
    SimpleMirrorAnimation();
    static Ref<Transform> FindChildObject(const Ref<Transform>& parent, const std::string& name, bool contains);
    Ref<Transform> ReassignPuppetBone(const std::string& name) const;

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnAfterAnimation() override;

    bool mirrorYZ = false, mirrorXY = false; // the latter wins
    List<MirroredBone> bones;                // in the order of the table in the source

private:
    bool alreadySet = false;
};
