#include "factions/headquarters/FactionMerchItemData.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "gacha/GrabBagData.h"
#include "items/InventoryItem.h"
#include "ui/TemplateParts.h"

TABLE(FactionMerchItemDataManager, "db_MerchItems.json", TableFormat::NewJson)
TABLE(FactionMerchRestockDataManager, "db_MerchRestock.json", TableFormat::NewJson)

template <NamedEnum E>
static E ReadMember(const Record& record, std::string_view column)
{
    const std::string name = record.Text(column);
    if (const std::optional<E> member = Parse<E>(name, EnumText::OrDigits)) return *member;
    throw FormatError("there is no " + std::string(column) + " \"" + name + "\"");
}

COLUMNS(FactionMerchItemData)
{
    COLUMN("ID", ID, "0")
    COLUMN("MerchItemID", MerchItemID)
    Type = ReadMember<TypeType>(record, "Type");
    Tags = ReadMember<TagType>(record, "Tags");
    COLUMN("Quantity", Quantity)
    COLUMN("PriceInFactionCredits", PriceInFactionCredits)
    COLUMN("AlternateCurrencyType", AlternateCurrencyType)
    COLUMN("AlternateCurrencyPrice", AlternateCurrencyPrice)
    COLUMN("ExpireAfterRestockSeconds", ExpireAfterRestockSeconds)
    COLUMN("gate", gate)
    int isPersonal = 0;
    COLUMN("IsPersonal", isPersonal)
    IsPersonal = isPersonal == 1;
}

Ptr<GrabBagData> FactionMerchItemData::Bag() const { return GrabBagDataManager::Instance().GetData(MerchItemID); }

void FactionMerchItemData::ShowTag(TagType tag, const Ref<SceneObject>& mark, const Ref<Text>& label)
{
    Switch(mark, tag != TagType::None);
    Write(label, ZQXLocalization::Get("!!FACTION_MERCH_ITEM_TAG_" + ToUpper(NameOf(tag))));
}

std::string FactionMerchItemData::Name() const
{
    const Ptr<GrabBagData> bag = Bag();
    return ZQXLocalization::Get(bag ? bag->DisplayName : InventoryItem(MerchItemID).GetItemName());
}

std::string FactionMerchItemData::Description() const
{
    const Ptr<GrabBagData> bag = Bag();
    if (!bag) return ZQXLocalization::Get(InventoryItem(MerchItemID).GetItemDescription());
    return ZQXLocalization::Get(bag->DescriptionStore.empty() ? bag->Description : bag->DescriptionStore);
}

void FactionMerchItemData::LoadPictureToImage(const Ref<Image>& image) const
{
    if (const Ptr<GrabBagData> bag = Bag()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(bag->BagTextureStore, image);
    else InventoryItem(MerchItemID).LoadItemTextureToImage(image);
}

Ptr<FactionMerchItemData> FactionMerchItemDataManager::GetItemByCurrencyTokenID(std::string_view tokenID) const
{
    return Find(
        [&](const FactionMerchItemData& item) { return !item.MerchItemID.empty() && tokenID.find(item.MerchItemID) != tokenID.npos; });
}

static List<int> ReadNumbers(const std::string& text)
{
    List<int> numbers;
    for (const std::string& piece : Split(ReplaceAll(text, " ", ""), ',')) numbers.Add(ParseNumber<int>(piece));
    return numbers;
}

COLUMNS(FactionMerchRestockData)
{
    COLUMN("ID", ID, "0")
    COLUMN("Name", Name)
    COLUMN("Description", Description)
    COLUMN("gate", gate)
    Items = ReadNumbers(record.Text("Items"));
    Weights = ReadNumbers(record.Text("Weights"));
}
