#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"

class BeltGeneratorData;
class BeltItemDisplayController_R39;
class BuffRuneGeneratorData;
class Image;
class RewardEntry;
class RuneData;
class RuneTileScript_R39;
class Text;

// A reward of a mail: an item with its number, or a belt or rune with all that is on it. A tap explains it.
class MailRewardRewardItemTileScript : public Component {
    COMPONENT(MailRewardRewardItemTileScript, Component)
public:
    ENUM_IN_CLASS(ClaimableRewardType, Normal = 0, Belt, Rune)

    // Fills it from a reward text, or the JSON text of a belt or rune. Nothing of an earlier reward stays.
    void Populate(const std::string& reward, bool isOfFactionLevel);
    void PopulateBeltRuneItem(const Value& record, float beltScale, float runeScale);
    void PopulateBeltRuneItem(
        const Ptr<BeltGeneratorData>& belt, const Ptr<BuffRuneGeneratorData>& rune, const Ptr<RuneData>& skillRune, float beltScale);
    void ResetElements();
    void ShowSwagStoreTag();
    void OnTap();

    Ref<Image> ItemImage;
    Ref<Text> Amount, TPValue;
    Ref<SceneObject> RarityParent;
    List<Ref<SceneObject>> RarityStars;
    Ptr<RewardEntry> Reward;
    Ref<SceneObject> shardFrame, SwagStoreTag;
    Ref<BeltItemDisplayController_R39> beltItemDisplayPrefab;
    Ref<RuneTileScript_R39> runeItemDisplayPrefab;
    Ref<SceneObject> displayParent; // of belts and runes
    Ref<Image> NewRarityStar;
    Ref<Text> TxtNewRarityStar;
    ClaimableRewardType RewardType = ClaimableRewardType::Normal;

private:
    BeltItemDisplayController_R39& ShowBelt(float scale);
    RuneTileScript_R39& ShowRune(float scale);

    Ref<BeltItemDisplayController_R39> beltItemDisplay;
    Ref<RuneTileScript_R39> runeItemDisplay;
    Ptr<BeltGeneratorData> beltGenerator;
    Ptr<BuffRuneGeneratorData> buffRuneGenerator;
    Ptr<RuneData> m_skillRune;
};
