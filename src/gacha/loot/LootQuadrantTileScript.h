#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "gacha/loot/ChangingPicture.h"

class GachaFeaturedItem;
class Image;
class WrestlerData;
class ZQXText;
struct GachaFeaturedFeature;

// One thing that speaks for a superstar: a move, the health, the class, whom he trains.
class LootQuadrantTileScript : public Component {
    COMPONENT(LootQuadrantTileScript, Component)
public:
    void Populate(const Ptr<GachaFeaturedItem>& featured, int index); // empty when there is no such feature

    void OnDestroyed() override { m_picture.Stop(); }

    List<Ref<SceneObject>> ObjList; // by FeatureType
    Ref<ZQXText> TitleText, DescText, SSNameText, HPText, ClassEraText, GemText, TalentScoreText, ClassNameText, SubClassNameText;
    List<Ref<ZQXText>> ClassColoredLabelList; // in the colour of the superstar's class
    Ref<Image> GemIcon, ClassEraIcon;

private:
    bool ShowMove(const Ptr<WrestlerData>& superstar, int index);
    void ShowLogo(const std::string& texture, const char* caption);
    void ShowClass(const Ptr<WrestlerData>& superstar);
    void ShowEra(const WrestlerData& superstar);
    void ShowTrainerSkill(const WrestlerData& superstar, int talent);
    void LoadPicture(const std::string& path);

    ChangingPicture m_picture;
};
