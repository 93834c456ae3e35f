#include "superstars/tiles/ClassTierInfoController.h"

#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/rows/SSGroupData.h"

DESCRIBE(ClassTierInfoController)
{
    FIELDS(artGroupTransform, classTierText, classTierImage)
    OPTIONAL_FIELDS(tierRecruitAnim)
}

Ref<ClassTierInfoController> ClassTierInfoController::Make(const Ref<SceneObject>& prefab, const Ref<Transform>& parent)
{
    return prefab && parent ? Instantiate(prefab, &parent->GetObject())->GetComponent<ClassTierInfoController>() : nullptr;
}

void ClassTierInfoController::SetClassTierDisplayInfo(const Ptr<SSGroupData>& group)
{
    if (!classTierImage || !classTierText || !group) return;
    if (const int priority = group->GetTierClassPriority(); priority >= 0) classTierImage->SetColor(GetColorByClassTierPriority(priority));
    classTierText->SetText(group->GetTierClassName());
}

Color ClassTierInfoController::GetColorByClassTierPriority(int priority)
{
    switch (priority) {
    case 1: return Color::FromBytes(0xDC, 0x11, 0x34);
    case 2: return Color::FromBytes(0xB1, 0x12, 0xE8);
    case 3: return Color::FromBytes(0x41, 0x7E, 0x35);
    case 4: return Color::FromBytes(0x64, 0x74, 0x5F);
    default: return Color::FromBytes(0xC3, 0x96, 0x28);
    }
}

void ClassTierInfoController::FlipY()
{
    const Vector3 scale = artGroupTransform->GetLocalScale();
    artGroupTransform->SetLocalScale({scale.x, -scale.y, scale.z});
}

void ClassTierInfoController::SetTriggerAnimTierSS()
{
    if (tierRecruitAnim) tierRecruitAnim->SetTrigger("TriggerSSTier");
}
