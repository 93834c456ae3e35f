#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class EraAndStableData;
class Image;
class Sprite;
class Text;
class WrestlerData;
enum class WrestlerTier : int;

// A small picture of what a step of a bonus objective asks for. What kind it is comes first, then who counts.
class BonusObjectiveIconScript : public Component {
    COMPONENT(BonusObjectiveIconScript, Component)
public:
    void SetJoinToEarnRequire() { ShowKind(joinToEarnObject); }
    void SetSumTalentRequire() { ShowKind(sumTalentObject); }
    void SetNUMRequire();                                     // certain superstars
    void SetWrestlerIcon(const Ptr<WrestlerData>& superstar); // none: anybody
    void SetGroup(const Ptr<EraAndStableData>& group);        // an era or a class; may be none
    void SetTalent(const std::string& talent);
    void SetRarity(int stars, WrestlerTier tier);

private:
    void ShowKind(const Ref<SceneObject>& kind);

    Ref<SceneObject> sumTalentObject, superStarObject, joinToEarnObject, talentObject, rarityObject;
    Ref<Image> wrestlerIcon, eraAndClass;
    Ref<Text> talentText;
    Ptr<Sprite> noReqImage;
    List<Ptr<Sprite>> rarityStarsSprite; // by tier
    List<Ref<Image>> starImages;
};
