#include "gacha/loot/LootQuadrantTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "gacha/GachaFeaturedItem.h"
#include "items/InventoryItem.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

DESCRIBE(LootQuadrantTileScript)
{
    FIELD(ObjList).Size<FeatureType>();
    OPTIONAL_FIELDS(TitleText, DescText, SSNameText, HPText, ClassEraText, GemText, TalentScoreText)
    OPTIONAL_FIELDS(ClassNameText, SubClassNameText, GemIcon, ClassEraIcon, ClassColoredLabelList)
}

static Ptr<AbilityData> FirstMove(const WrestlerData& superstar)
{
    return superstar.InnateCards().Find([](const Ptr<AbilityData>& move) { return bool(move); });
}

void LootQuadrantTileScript::Populate(const Ptr<GachaFeaturedItem>& featured, int index)
{
    for (const Ref<SceneObject>& object : ObjList) Switch(object, false);
    if (!featured || index < 0 || index >= featured->feature_list.Count()) return;
    const GachaFeaturedFeature& feature = featured->feature_list[size_t(index)];
    const Ptr<WrestlerData> superstar = featured->item ? featured->item->GetRecruit() : nullptr;
    Write(ClassNameText, "");
    Write(SubClassNameText, "");
    if (const Ptr<AbilityData> move = superstar ? FirstMove(*superstar) : nullptr)
        for (const Ref<ZQXText>& label : ClassColoredLabelList) label->SetColor(move->GetGemColorForText());

    switch (feature.type) {
    case FeatureType::MOVE:
        if (!ShowMove(superstar, feature.move_index)) return;
        break;
    case FeatureType::SS_LINK:
        if (superstar) ShowLogo(feature.logo_texture, "!!GACHA_FEATURE_SS_LINK");
        break;
    case FeatureType::LT_BOOST:
        if (superstar) ShowLogo(feature.logo_texture, "!!GACHA_FEATURE_LT_BOOST");
        break;
    case FeatureType::HP:
        Write(DescText, "");
        if (superstar) Write(HPText, Grouped(superstar->MaxHP()));
        break;
    case FeatureType::TALENT:
        if (superstar) Write(TalentScoreText, Grouped(New<WrestlerItem>(superstar, 0)->MaxOutWrestler()));
        break;
    case FeatureType::GEM:
        if (!superstar) break;
        if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance(); sprites && GemIcon)
            GemIcon->SetSprite(sprites->GetGemSprite(feature.stats_type));
        Write(GemText, Grouped(superstar->GetMaxStatForGemType(feature.stats_type)));
        break;
    case FeatureType::CLASS:
        if (superstar) ShowClass(superstar);
        break;
    case FeatureType::ERA:
        if (superstar) ShowEra(*superstar);
        break;
    case FeatureType::TRAINER_SKILL:
        for (const Ref<ZQXText>& label : {TitleText, DescText, SSNameText}) Write(label, "");
        if (superstar) ShowTrainerSkill(*superstar, feature.trainer_talent);
        break;
    case FeatureType::TITLE:
    case FeatureType::IMAGE: break;
    }
    if (int(feature.type) < ObjList.Count()) Switch(ObjList[size_t(feature.type)], true);
}

// False when the superstar has no such move.
bool LootQuadrantTileScript::ShowMove(const Ptr<WrestlerData>& superstar, int index)
{
    for (const Ref<ZQXText>& label : {TitleText, DescText, SSNameText}) Write(label, "");
    if (!superstar) return true;
    const List<Ptr<AbilityData>>& moves = superstar->InnateCards();
    const Ptr<AbilityData> row = index >= 0 && index < moves.Count() ? moves[size_t(index)] : nullptr;
    if (!row) return false;
    Write(TitleText, row->Name());
    Write(SSNameText, superstar->Name());
    Write(DescText, New<AbilityItem>(row, /*passive=*/false, /*consumable=*/false)->GetParsedDescription());
    return true;
}

void LootQuadrantTileScript::ShowLogo(const std::string& texture, const char* caption)
{
    Write(ClassEraText, texture.empty() ? "" : ZQXLocalization::Get(caption));
    Switch(ClassEraIcon, !texture.empty());
    LoadPicture(texture);
}

void LootQuadrantTileScript::ShowClass(const Ptr<WrestlerData>& superstar)
{
    const auto item = New<WrestlerItem>(superstar, 0);
    Write(ClassEraText, ToUpper(ZQXLocalization::Get("!!SORT_GEM_FOCUS")));
    m_picture.Stop();
    Switch(ClassEraIcon, true);
    if (ClassEraIcon) ClassEraIcon->SetSprite(item->GetClassGemSprite());
    Write(ClassNameText, ToUpper(item->GetClassName()));
    if (const Ptr<AbilityData> move = FirstMove(*superstar); move && ClassNameText) ClassNameText->SetColor(move->GetGemColorForText());
    Write(SubClassNameText, ToUpper(item->GetSubclassName()));
}

void LootQuadrantTileScript::ShowEra(const WrestlerData& superstar)
{
    const Ptr<EraAndStableData> era =
        superstar.Stables().Find([](const Ptr<EraAndStableData>& stable) { return stable && stable->ID.starts_with("Era"); });
    Write(ClassEraText, era ? ToUpper(ZQXLocalization::Get("!!SORT_ERA")) : "");
    Write(ClassNameText, era ? ZQXLocalization::Get(era->Name()) : "");
    if (ClassNameText) ClassNameText->SetColor(Color());
    Switch(ClassEraIcon, bool(era));
    if (era) LoadPicture(std::string(era->LogoTexture()));
}

void LootQuadrantTileScript::ShowTrainerSkill(const WrestlerData& superstar, int talent)
{
    using Trainers = TrainerDataManager;
    const BuffList taught = Trainers::GetFilteredBuff(
        Trainers::Instance().GetActiveBuffsAsTrainer(superstar.GroupID(), talent, Trainers::Order::OfTable), Trainers::TrainerType::User);
    if (taught.empty()) return;
    Write(TitleText, ZQXLocalization::Get("!!TRAINER_SKILL"));
    Write(SSNameText, superstar.Name());
    Write(DescText, taught[0]->Desc);
}

void LootQuadrantTileScript::LoadPicture(const std::string& path)
{
    if (!ClassEraIcon || path.empty()) return;
    m_picture.Stop();
    if (const Ptr<Sprite> own = ZQXResourceManager::LoadResource<Sprite>(path)) ClassEraIcon->SetSprite(own);
    else m_picture.Show(ClassEraIcon, path);
}
