#pragma once
#include "engine/core/Value.h"
#include "engine/scene/Component.h"

class BeltGeneratorData;
class BuffRuneGeneratorData;
class Image;
class RewardEntry;
class RuneData;
class Text;

// A reward of a mail.
class MailRewardRewardItemTileScript : public Component {
    COMPONENT(MailRewardRewardItemTileScript, Component)
public:
    ENUM_IN_CLASS(ClaimableRewardType, Normal = 0, Belt, Rune)

    void PopulateBeltRuneItem(const Value& record, float beltScale, float runeScale);
    void PopulateBeltRuneItem(
        const Ptr<BeltGeneratorData>& belt, const Ptr<BuffRuneGeneratorData>& rune, const Ptr<RuneData>& skillRune, float beltScale);
    void ShowSwagStoreTag();

    Ref<Image> ItemImage;
    Ref<Text> Amount, TPValue;
    Ref<SceneObject> RarityParent;
    List<Ref<SceneObject>> RarityStars;
    Ptr<RewardEntry> Reward;
    Ref<SceneObject> shardFrame, SwagStoreTag;
    Ref<Image> NewRarityStar;
    Ref<Text> TxtNewRarityStar;
    ClaimableRewardType RewardType = ClaimableRewardType::Normal;
};
