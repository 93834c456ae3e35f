#include "factions/headquarters/FactionMerchItemData.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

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
