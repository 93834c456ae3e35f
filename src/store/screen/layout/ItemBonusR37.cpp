#include "store/screen/layout/ItemBonusR37.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/Enums.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(R37StarItemBonus)
{
    FIELDS(rarityStars)
    OPTIONAL_FIELDS(rarityStarsShadow)
}
DESCRIBE(ItemBonusR37)
{
    FIELDS(bgImage)
    OPTIONAL_FIELDS(shadowImage, quantityText, moreBonusText, bigSize, normalSize, needUpdateSize, rarityGroup)
}

static void SetSize(Component& part, float size)
{
    const Ref<LayoutElement> element = part.GetComponent<LayoutElement>();
    if (!element) return;
    element->SetPreferredWidth(size);
    element->SetPreferredHeight(size);
}

static bool IsLarge(const std::string& picture)
{
    const std::string path = ToLower(picture);
    const auto has = [&path](std::string_view part) { return path.find(part) != path.npos; };
    return has("/posters") || has("/grabbags") || has("/skinicons") || has("/prop") || (has("/currency") && has("prop"));
}

void ItemBonusR37::Populate(const OfferDisplayData::Item& item, int numMoreBonus, const Ref<SceneObject>& starRarity)
{
    for (const Ref<Image>& part : {bgImage, shadowImage}) Switch(part, !item.image.empty());
    if (!item.image.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(item.image, bgImage);
    const bool isLarge = needUpdateSize && IsLarge(item.image);
    if (needUpdateSize) SetSize(*this, isLarge ? bigSize : normalSize);
    ShowText(item.text, numMoreBonus);
    if (item.type == OfferBonusItemTypes::Poster) ShowStars(item.amount, isLarge, starRarity);
    else Switch(rarityGroup, false);
}

// A text key stands for all that has no picture.
void ItemBonusR37::ShowText(const std::string& text, int numMoreBonus)
{
    const bool isKey = text.find("!!") != text.npos || text.find("$$") != text.npos;
    const std::string more = isKey ? Format(ZQXLocalization::Get(text), numMoreBonus) : "";
    int64_t number = 0;
    const bool isAmount = text.starts_with('x') && TryParseNumber(text.substr(1), number);
    Write(moreBonusText, more);
    Write(quantityText, isKey ? (moreBonusText ? "" : more) : isAmount ? "x" + Grouped(number) : text);
}

// Three tiers for each number of stars: 1 to 15 in all.
void ItemBonusR37::ShowStars(int amount, bool isLarge, const Ref<SceneObject>& starRarity)
{
    if (!rarityGroup && starRarity) {
        const Ref<SceneObject> stars = Instantiate(starRarity, Ref<SceneObject>(&GetObject()));
        stars->GetTransform().SetLocalPosition({0, 8, 0});
        rarityGroup = stars->GetComponent<R37StarItemBonus>();
    }
    constexpr int kTiers = 3;
    const int most = rarityGroup ? rarityGroup->rarityStars.Count() * kTiers : 0;
    Switch(rarityGroup, amount >= 1 && amount <= most);
    if (amount < 1 || amount > most) return;
    const float scale = isLarge ? 1 : 0.8f;
    rarityGroup->GetTransform().SetLocalScale({scale, scale, 1});
    rarityGroup->Populate((amount - 1) / kTiers + 1, WrestlerTier((amount - 1) % kTiers));
}

void ItemBonusR37::SetMaterial(const Ptr<Material>& material) { bgImage->SetMaterial(material); }

void R37StarItemBonus::Populate(int stars, WrestlerTier tier)
{
    static constexpr float kSpacing[] = {0, -9, -9, -7, -6}, kSizes[] = {45, 45, 45, 35, 28}; // by their number
    const size_t number = size_t(std::clamp(stars, 1, int(std::size(kSizes)))) - 1;
    if (const Ref<HorizontalLayoutGroup> group = GetComponent<HorizontalLayoutGroup>()) group->SetSpacing(kSpacing[number]);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    for (int i = 0; i < rarityStars.Count(); ++i) {
        const Ref<Image>& star = rarityStars[size_t(i)];
        SetSize(*star, kSizes[number]);
        if (i < rarityStarsShadow.Count()) Switch(rarityStarsShadow[size_t(i)], i == stars - 1);
        Switch(star, i < stars);
        if (i < stars && sprites) star->SetSprite(sprites->GetRarityStarSprite(tier));
    }
}
