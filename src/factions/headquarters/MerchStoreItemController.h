#pragma once
#include "engine/core/Event.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class CountdownController_R44;
class Image;
class Text;
struct MerchStoreItemResponseData;

// A thing on the shelf of the faction's merchandise, with the time for which it still lies there.
class MerchStoreItemController : public Component {
    COMPONENT(MerchStoreItemController, Component)
public:
    static inline Event<const Ptr<MerchStoreItemResponseData>&> OnMerchItemExpired;

    void Populate(const Ptr<MerchStoreItemResponseData>& item);
    void OnClickButtonBuy();

    void OnFirstFrame() override;

    Ptr<MerchStoreItemResponseData> MerchStoreItemData;

private:
    Ref<CountdownController_R44> timer;
    Ref<Text> itemName, itemQuantity, itemPrice, itemTagsText;
    Ref<Image> itemIconSprite;
    Ref<SceneObject> tagMark;
};
