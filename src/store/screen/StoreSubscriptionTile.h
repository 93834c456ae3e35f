#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

#include <string>

class Image;
class PlayerSubsData;
class StoreData;
class Text;

// A subscription in the store: its price, or that the player has it.
class StoreSubscriptionTile : public Component {
    COMPONENT(StoreSubscriptionTile, Component)
public:
    void SetupForSubsTile(const Ptr<PlayerSubsData>& record, Callback<const std::string&> onTap); // with the group's id
    void OnClick();
    void OnSubscriptionChange();

    void OnCreated() override;
    void OnDestroyed() override;

    Ref<Text> mTitleLbl, mDescriptionLbl, mCostLbl;
    Ref<Image> mSubsIconImg;
    Ref<SceneObject> m_BadgeGroup, mSubscribingParent, mUnSubsParent;

private:
    void OnSubscriptionVerified(bool) { OnSubscriptionChange(); }
    Ptr<StoreData> PackageOfGroup() const;

    Ptr<PlayerSubsData> m_record;
    Callback<const std::string&> m_onTap;
};
