#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class ClassTierInfoController;
class Image;
class Text;

// The shards of a group in their frame: picture, tier class, and how many.
class SuperStarShardFrameController : public Component {
    COMPONENT(SuperStarShardFrameController, Component)
public:
    void Popultate(const Ptr<WrestlerItem>& wrestler);
    void SetShardText(const std::string& text);
    void ActiveIncreaseVFX(); // there are more of them now

    void OnCreated() override;

    Ref<Image> ssImage;
    Ref<Text> shardAmountText;
    Ref<SceneObject> tierPrefab, increaseVFX;
    Ref<Transform> tierSpawnRoot;

private:
    Ref<ClassTierInfoController> classTierInfo;
    double m_lastBurst = 0;
};
