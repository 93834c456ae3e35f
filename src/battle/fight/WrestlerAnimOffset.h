#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Animator;
class WrestlerModel;

// Clips are made for one skeleton, that of the reference. These components add to the animated pose by how much a model's own
// bones differ from it at rest.

// The bones from one on, by its name.
class BoneSet {
public:
    void Measure(SceneObject& reference, SceneObject& model, const std::string& top);
    void Apply() const;

private:
    struct Bone {
        Ref<Transform> bone;
        Vector3 position;
        Quaternion rotation;
    };
    List<Bone> m_bones; // those that both have
};

// What the three kinds share: the reference, one for each kind and scene, and when they begin.
class BoneOffset : public Component {
    COMPONENT(BoneOffset, Component)
public:
    void OnCreated() override { Init(); }
    void OnAfterAnimation() override;

    Ref<SceneObject> TargetWrestlerPrefab; // the reference; else "_Face/Face_Avatar"
    bool Align = true;

protected:
    virtual Ref<SceneObject>& Reference() = 0;
    virtual void Measure(SceneObject& reference) = 0;
    virtual void Correct() = 0;
    std::string PlayingClip() const; // empty when the model plays none

private:
    void Init();
    bool mInitDone = false;
};

// The face of any model.
class WrestlerAnimOffset : public BoneOffset {
    COMPONENT(WrestlerAnimOffset, BoneOffset)
protected:
    Ref<SceneObject>& Reference() override;
    void Measure(SceneObject& reference) override;
    void Correct() override;

private:
    BoneSet m_face;
};

// Shoulders and neck of women's models, by the clip; in the ring they also stand a little nearer.
class FemaleWrestlerAnimOffset : public BoneOffset {
    COMPONENT(FemaleWrestlerAnimOffset, BoneOffset)
public:
    static bool IsFemaleAnims(const std::string& clip);
    static bool IsFemaleAbilityAnims(const std::string& clip);
    static bool ShouldFixFaceOffsetForFemale(const std::string& clip);
    void FixOffsetFace() { m_neck.Apply(); }
    void FixOffsetShoulder() { m_spine.Apply(); }

    bool shouldUpdateOffsetPosition = true;
    float magnitude = 0.11f;

protected:
    Ref<SceneObject>& Reference() override;
    void Measure(SceneObject& reference) override;
    void Correct() override;

private:
    void OnClipChanged();

    BoneSet m_spine, m_neck;
    std::string oldAnim;
    Vector3 oldPosition, direction; // to the other one
    bool shouldFixOffsetPosition = true;
};

// The same at entrances.
class FemaleWrestlerAnimOffsetEntrance : public BoneOffset {
    COMPONENT(FemaleWrestlerAnimOffsetEntrance, BoneOffset)
public:
    static bool ShouldIgnoreOffset(const std::string& clip);
    static bool IsActionForTut(const std::string& clip) { return clip.find("Actor_Fisticuffs") != clip.npos; }

protected:
    Ref<SceneObject>& Reference() override;
    void Measure(SceneObject& reference) override;
    void Correct() override;

private:
    BoneSet m_spine, m_left, m_right;
};

struct BoneScale {
    RECORD(BoneScale)
    std::string BoneName;
    float Value = 1;
};

// Keeps bones at a size of their own.
class BoneScaleController : public Component {
    COMPONENT(BoneScaleController, Component)
public:
    void OnFirstFrame() override;
    void OnAfterAnimation() override;

    List<BoneScale> BoneList;

private:
    List<Ref<Transform>> BoneListArray;
};
