#include "ui/effects/IconFlight.h"

#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIScreen.h"

void FlyIcons(const Ref<Image>& icon, const Ref<Component>& target)
{
    constexpr int kIcons = 6;
    constexpr float kSeconds = 0.6f, kApart = 0.08f, kHeight = 60;
    if (!icon || !target) return;
    const Ref<UIScreen> screen = icon->GetComponentAbove<UIScreen>(); // outside all masks
    if (!screen) return;
    for (int i = 0; i < kIcons; ++i) {
        const Ref<SceneObject> copy = Instantiate(Ref<SceneObject>(&icon->GetObject()), &screen->GetObject());
        copy->GetTransform().SetPosition(icon->GetObject().GetTransform().GetPosition());
        Tween::Jump(copy, target->GetObject().GetTransform().GetPosition(), kHeight, 1, kSeconds).After(float(i) * kApart).OnOver([copy] {
            if (copy) DestroySoon(copy);
        });
    }
    PlaySound("Sounds/Coins");
}
