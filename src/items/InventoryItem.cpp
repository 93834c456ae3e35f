/*
 * Wraps one table row or owned object of many kinds in a single item, so that screens can ask for
 * its id, name, description and picture without knowing the kind. Fill sets ItemType and the
 * pointer that belongs to it; Describe switches on that type, and the getters each pick one part
 * of its answer. Pictures load in the background, and a list shared by all items records which
 * image waits for which load, so that a later request for an image replaces the earlier one.
 */
#include "items/InventoryItem.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Reset.h"
#include "engine/ui/Image.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/plates/BuffRuneGeneratorData.h"
#include "items/belts/plates/RuneData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/CurrencyData.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"

InventoryItem::InventoryItem(std::string_view id)
{
    // The first table that knows the id wins. Badges are not looked up here, as they need a drop
    // level, nor are belts and runes; such ids leave ItemType at Empty, which FindItem in
    // RewardEntry.cpp turns into null.
    if (Ptr<PosterData> poster = PosterDataManager::Instance().GetData(id)) Fill(poster);
    else if (Ptr<TokenData> token = TokenDataManager::Instance().GetData(id)) Fill(token);
    else if (Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id)) Fill(currency);
    else if (Ptr<SkinData> skin = SkinDataManager::Instance().GetData(id)) Fill(skin);
    else if (Ptr<ShardData> shard = ShardDataManager::GetShardData(id)) Fill(shard);
}

// Belts, buff runes and skill runes are asked in this order. The null result lets a caller tell an
// unknown id from an item, where the constructor would give an empty one.
Ptr<InventoryItem> InventoryItem::FindGenerator(std::string_view id)
{
    if (const auto belt = BeltGeneratorDataManager_R39::Instance().GetData(id)) return New<InventoryItem>(belt);
    if (const auto buffRune = BuffRuneGeneratorDataManager_R39::Instance().GetData(id)) return New<InventoryItem>(buffRune);
    if (const auto skillRune = RuneDataManager_R39::Instance().GetData(id)) return New<InventoryItem>(skillRune);
    return nullptr;
}

// Rarity, PosterUsage, Balance and the pointers to generators, belts and runes keep their values
// here, so a pointer counts only together with the ItemType it belongs to.
void InventoryItem::Clear()
{
    ItemType = InventoryItemType::Empty;
    Badge = nullptr;
    Poster = nullptr;
    Token = nullptr;
    Currency = nullptr;
    Skin = nullptr;
    Shard = nullptr;
}

// Every kind but the badge is stored through here. The pointer comes by value, so Clear cannot
// empty it even when the caller passed this item's own field. The type is set after Clear, which
// resets it to Empty.
template <class T>
void InventoryItem::FillAs(InventoryItemType type, Ptr<T> InventoryItem::* field, Ptr<T> what)
{
    Clear();
    ItemType = type;
    this->*field = std::move(what);
}
void InventoryItem::Fill(Ptr<PosterData> poster)
{
    // Read before the move on the next line empties poster. The row must not be null.
    Rarity = poster->Rarity();
    FillAs(InventoryItemType::Poster, &InventoryItem::Poster, std::move(poster));
}
void InventoryItem::Fill(Ptr<TokenData> token)
{
    Rarity = token->Rarity;
    FillAs(InventoryItemType::Token, &InventoryItem::Token, std::move(token));
}
void InventoryItem::Fill(Ptr<CurrencyData> currency)
{
    Rarity = 0;
    FillAs(InventoryItemType::Currency, &InventoryItem::Currency, std::move(currency));
}
void InventoryItem::Fill(Ptr<SkinData> skin) { FillAs(InventoryItemType::Skin, &InventoryItem::Skin, std::move(skin)); }
void InventoryItem::Fill(Ptr<ShardData> shard) { FillAs(InventoryItemType::Shard, &InventoryItem::Shard, std::move(shard)); }
void InventoryItem::Fill(Ptr<BeltGeneratorData> generator)
{
    FillAs(InventoryItemType::BeltGen, &InventoryItem::BeltGenerator, std::move(generator));
}
void InventoryItem::Fill(Ptr<BuffRuneGeneratorData> generator)
{
    FillAs(InventoryItemType::BuffRuneGen, &InventoryItem::BuffRuneGenerator, std::move(generator));
}
// The leading :: names the class, since inside InventoryItem the plain name RuneData means the
// member that holds an owned rune.
void InventoryItem::Fill(Ptr<::RuneData> generator)
{
    FillAs(InventoryItemType::SkillRuneGen, &InventoryItem::SkillRuneGenerator, std::move(generator));
}
void InventoryItem::Fill(Ptr<BeltItem_R39> belt) { FillAs(InventoryItemType::BeltItem, &InventoryItem::BeltData, std::move(belt)); }
void InventoryItem::Fill(Ptr<RuneItem_R39> rune) { FillAs(InventoryItemType::RuneItem, &InventoryItem::RuneData, std::move(rune)); }
// Does not use FillAs, because the row is first wrapped in a new BadgeItem that carries the drop
// level. Two items filled from the same row thus hold different badges, and Equals tells them
// apart.
void InventoryItem::Fill(Ptr<BadgeData> badge, int dropLevel)
{
    Clear();
    ItemType = InventoryItemType::Badge;
    Rarity = badge->Rarity;
    Badge = New<BadgeItem>(badge);
    Badge->BadgeLevel = dropLevel;
}

// ---- What screens ask of any item

struct InventoryItem::Answers {
    // Parts left out of a return below stay empty. A belt item gives only id and name, for
    // example, so LoadItemTextureToImage finds no path for it and calls back with null.
    std::string id, name, description, picture;
    const void* identity = nullptr; // none where two items are never equal
};

// Builds all parts even when a getter wants only one. A kind whose pointer is missing answers like
// an empty item.
InventoryItem::Answers InventoryItem::Describe() const
{
    switch (ItemType) {
    case InventoryItemType::Poster: {
        if (!Poster) return {};
        const Ptr<WrestlerData> recruit = Poster->WrestlerToRecruit();
        return {std::string(Poster->ID), ZQXLocalization::Get(Poster->Name()),
            recruit ? recruit->Title() : ZQXLocalization::Get("!!POSTER"), Poster->PosterTexture(), Poster.get()};
    }
    case InventoryItemType::Badge:
        if (!Badge || !Badge->Form) return {};
        return {Badge->Form->ID, Badge->Form->Name, Badge->Form->Description, "", Badge.get()};
    case InventoryItemType::Token:
        if (!Token) return {};
        return {Token->ID, ZQXLocalization::Get(Token->Name), Token->Desc, Token->TokenTexture, Token.get()};
    case InventoryItemType::Currency:
        if (!Currency) return {};
        return {Currency->ID, Currency->CurrencyName(), Currency->Description, Currency->IconTexture};
    case InventoryItemType::Skin: {
        if (!Skin) return {};
        const Ptr<SkinVisualData> look = Skin->SkinVisual();
        return {std::string(Skin->ID), look ? look->SkinName() : "", "", look ? look->SkinIcon() : ""};
    }
    case InventoryItemType::Shard:
        if (!Shard) return {};
        return {Shard->ID, Shard->Name(), Shard->Description(), Shard->PosterTexture, Shard.get()};
    case InventoryItemType::BeltGen:
        if (!BeltGenerator) return {};
        return {BeltGenerator->ID, BeltGenerator->Name(), BeltGenerator->Description(), BeltGenerator->Texture(), BeltGenerator.get()};
    case InventoryItemType::BuffRuneGen:
        if (!BuffRuneGenerator) return {};
        return {BuffRuneGenerator->ID, BuffRuneGenerator->Name(), BuffRuneGenerator->Description(), BuffRuneGenerator->Texture(),
            BuffRuneGenerator.get()};
    case InventoryItemType::SkillRuneGen:
        if (!SkillRuneGenerator) return {};
        return {"", SkillRuneGenerator->Name(), "", SkillRuneGenerator->Textures};
    case InventoryItemType::BeltItem:
        if (!BeltData) return {};
        return {BeltData->ID, BeltData->Name};
    case InventoryItemType::RuneItem:
        if (!RuneData) return {};
        return {RuneData->ID, RuneData->data ? RuneData->data->Name() : ""};
    default: return {};
    }
}

std::string InventoryItem::GetItemID() const { return Describe().id; }
std::string InventoryItem::GetItemName() const { return Describe().name; }
std::string InventoryItem::GetItemDescription() const { return Describe().description; }
std::string InventoryItem::GetItemTexturePath() const { return Describe().picture; }

std::string InventoryItem::GetItemIDForBattleRewardTracking() const
{
    switch (ItemType) {
    case InventoryItemType::Poster: {
        const std::string id = GetItemID();
        // Keeps the text after the last underscore: Poster_TP_Red, for example, would become
        // Color_TP Red. Other posters are reported under their own id.
        return id.starts_with("Poster_TP_") ? "Color_TP " + id.substr(id.rfind('_') + 1) : id;
    }
    case InventoryItemType::Shard: {
        const Ptr<SSGroupData> group = Shard ? ShardDataManager::GetSSGroupByShardId(Shard->ID) : nullptr;
        return group ? std::string(group->ShardID()) : "";
    }
    case InventoryItemType::Badge:
    case InventoryItemType::Token:
    case InventoryItemType::Currency:
    case InventoryItemType::Skin: return GetItemID();
    default: return {};
    }
}

bool InventoryItem::IsCurrencyCategory(CurrencyCategoryEnum category) const
{
    return ItemType == InventoryItemType::Currency && Currency && Currency->CurrencyCategory == category;
}
Ptr<WrestlerData> InventoryItem::GetRecruit() const
{
    return ItemType == InventoryItemType::Poster && Poster ? Poster->WrestlerToRecruit() : nullptr;
}

int InventoryItem::Tier() const
{
    const Ptr<WrestlerData> recruit = GetRecruit();
    return recruit ? int(recruit->Tier()) : -1;
}
bool InventoryItem::IsBeltRuneGenerator() const
{
    return ItemType == InventoryItemType::BeltGen || ItemType == InventoryItemType::BuffRuneGen ||
           ItemType == InventoryItemType::SkillRuneGen;
}
// Needs no look at ItemType, as Clear drops Currency whenever another kind is filled in.
bool InventoryItem::IsGrabbag() const { return Currency && Currency->CurrencyCategory == CurrencyCategoryEnum::BagToken; }

bool InventoryItem::Equals(const InventoryItem& other) const
{
    if (this == &other) return true;
    // Items of different kinds never match, and a missing identity makes the result false. That is
    // why the test for the same item comes first: without it, a currency would not even equal
    // itself.
    const void* identity = ItemType == other.ItemType ? Describe().identity : nullptr;
    return identity && identity == other.Describe().identity;
}

// ---- Pictures

namespace {
// A load under way, and the image that waits for it.
struct IconLoad {
    Ref<Image> image;
    int id;
};
} // namespace
static List<IconLoad> odlInProgress;
static const OnReload reset([] { odlInProgress.clear(); });

static void ForgetLoadOf(const Ref<Image>& image)
{
    odlInProgress.RemoveIf([&](const IconLoad& load) { return !load.image || load.image == image; });
}

void InventoryItem::LoadItemTextureToImage(const Ref<Image>& image, PictureCallback done, bool disableFadeIn) const
{
    if (!image) return;
    // An image may be reused for another item while its old picture still loads; if that load went
    // on, the old picture could arrive last and cover the new one. This comes before the check for
    // an empty path, so that an item without a picture also ends the old load.
    if (const int running = odlInProgress.FindIndex([&](const IconLoad& load) { return load.image == image; }); running >= 0) {
        ZQXResourceManager::StopLoadResourceCoroutine(odlInProgress[size_t(running)].id);
        ZQXResourceManager::RemoveOdlLoadingIcon(image);
        ForgetLoadOf(image);
    }
    const std::string path = GetItemTexturePath();
    if (path.empty()) {
        if (done) done(nullptr);
        return;
    }
    // Captures copies, because the load can finish after this call has returned. The entry is
    // dropped before done runs, so that a callback asking for the next picture for this image does
    // not find the finished load.
    const PictureCallback arrived = [image, done](const Ptr<Texture>& texture) {
        ForgetLoadOf(image);
        if (done) done(texture);
    };
    const int id = ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image, arrived, {.fadesIn = !disableFadeIn});
    odlInProgress.Add({image, id});
}
