#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class AudioClip;
class EnhanceInfo;
class Image;
class Sprite;
class Text;
class UITweenController;

// The icon of one kind of thing that an awakening or evolution unlocks, with how many there are.
class UnlockFeatureTileController : public Component {
    COMPONENT(UnlockFeatureTileController, Component)
public:
    // One tile for each kind in the list, made from a template.
    static List<Ref<UnlockFeatureTileController>> MakeTiles(
        const List<Ptr<EnhanceInfo>>& list, const Ref<SceneObject>& tilePrefab, const Ref<SceneObject>& parent, const Callback<>& onClick);

    void Populate(const Ptr<Sprite>& icon, int count, Callback<> onClick);
    void OnClick();
    void ShowForEvo();

    Ref<Text> Stack;
    Ref<SceneObject> goStack;
    Ref<UITweenController> showEvoTween;
    Ref<Image> Icon;

private:
    Callback<> mOnClick;
};
