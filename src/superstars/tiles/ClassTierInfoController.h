#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Animator;
class Image;
class Text;

// The label that names the tier class of a superstar group, in the colour of that class.
class ClassTierInfoController : public Component {
    COMPONENT(ClassTierInfoController, Component)
public:
    // A label from a tile's template, below its place; none when the tile has no use for one.
    static Ref<ClassTierInfoController> Make(const Ref<SceneObject>& prefab, const Ref<Transform>& parent);

    void SetClassTierDisplayInfo(const Ptr<SSGroupData>& group);
    static Color GetColorByClassTierPriority(int priority);
    void FlipY();
    void SetTriggerAnimTierSS();

    Ref<Transform> artGroupTransform;
    Ref<Text> classTierText;
    Ref<Image> classTierImage;
    Ref<Animator> tierRecruitAnim;
};
