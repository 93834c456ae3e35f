#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;

// Something that the store sells, as a tile. It shows itself; a tap goes back to whoever has set it up.
class StoreTile : public Component {
    COMPONENT(StoreTile, Component)
public:
    using OnProcess = Callback<const Ref<StoreTile>&>;
    virtual void Setup(OnProcess process, int index);
    virtual void OnClick();
    void ApplyTint(int index);
    void SetSprite(const Ref<Image>& image, const Ptr<Sprite>& sprite); // as large as fits where it stands

    // A sprite in a box, with its proportions. The first size that an image had is its box.
    using BoxSizes = Map<Ref<Image>, Vector2>;
    static void FitSprite(const Ref<Image>& image, const Ptr<Sprite>& sprite, BoxSizes& boxes);

    Ref<Image> BGImage;
    List<Color> BGTints;
    int itemIndex = 0; // among those of whoever has set it up

protected:
    OnProcess mOnProcess;
    BoxSizes originalImageSizes;
};
