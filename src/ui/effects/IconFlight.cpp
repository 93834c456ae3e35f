#include "ui/effects/IconFlight.h"

#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIScreen.h"

// As large as the icon, whatever held that in shape.
static Ref<SceneObject> CopyOnto(const Ref<UIScreen>& screen, const Ref<Image>& icon)
{
    const RectTransform& from = icon->GetObject().GetRectTransform();
    const Ref<SceneObject> copy = Instantiate(Ref<SceneObject>(&icon->GetObject()), &screen->GetObject());
    RectTransform& rect = copy->GetRectTransform();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetSize(from.GetSize());
    const float scale = from.GetWorldScale().x / std::max(screen->GetTransform().GetWorldScale().x, 0.001f);
    rect.SetLocalScale({scale, scale, 1});
    rect.SetPosition(from.GetPosition());
    return copy;
}

void FlyIcons(const Ref<Image>& icon, const Ref<Component>& target)
{
    constexpr int kIcons = 6;
    constexpr float kSeconds = 0.6f, kApart = 0.08f, kHeight = 60;
    const Ref<UIScreen> screen = icon ? icon->GetComponentAbove<UIScreen>() : nullptr; // outside all masks
    if (!screen) return;
    Vector3 end = icon->GetObject().GetTransform().GetPosition();
    if (target) end = target->GetObject().GetTransform().GetPosition();
    else end.y = screen->GetObject().GetRectTransform().GetWorldCorners().topLeft.y * 1.1f;
    for (int i = 0; i < kIcons; ++i) {
        const Ref<SceneObject> copy = CopyOnto(screen, icon);
        Tween::Jump(copy, end, kHeight, 1, kSeconds).After(float(i) * kApart).OnOver([copy] { DestroySoon(copy); });
    }
    PlaySound("Sounds/Coins");
}
