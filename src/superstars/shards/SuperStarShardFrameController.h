#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class ClassTierInfoController;
class Image;
class Particles;
class Text;

// The shards of a group in their frame: picture, tier class, and how many.
class SuperStarShardFrameController : public Component {
    COMPONENT(SuperStarShardFrameController, Component)
public:
    void Popultate(const Ptr<WrestlerItem>& wrestler);
    void SetShardText(const std::string& text);
    void ActiveIncreaseVFX(); // once for changes that follow each other closely

    void OnCreated() override;

    Ref<Image> ssImage;
    Ref<Text> shardAmountText;
    Ref<Particles> ps;
    Ref<SceneObject> tierPrefab;
    Ref<Transform> tierSpawnRoot;
    float smoothTime = 0.05f; // seconds

private:
    Ref<ClassTierInfoController> classTierInfo;
    double nextTime = 0;
};
