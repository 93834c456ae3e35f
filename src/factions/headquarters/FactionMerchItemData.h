#pragma once
#include "data/DataManager.h"

class GrabBagData;
class Image;
class SceneObject;
class Text;

// An item of the faction's store.
class FactionMerchItemData {
public:
    ENUM_IN_CLASS(TypeType, Currency = 0, Poster, Token, GrabBag)
    ENUM_IN_CLASS(TagType, None = 0, New, Best, Deal)
    void Populate(const Record& record);

    Ptr<GrabBagData> Bag() const; // none when it is another item
    std::string Name() const;     // these two for players
    std::string Description() const;
    void LoadPictureToImage(const Ref<Image>& image) const;
    static void ShowTag(TagType tag, const Ref<SceneObject>& mark, const Ref<Text>& label); // the mark goes without one

    std::string ID, MerchItemID; // of a bag, or of another item
    TypeType Type = TypeType::Currency;
    int Quantity = 0;
    int PriceInFactionCredits = 0, AlternateCurrencyPrice = 0; // the second is paid when the first is too much
    std::string AlternateCurrencyType, gate;
    bool IsPersonal = false; // not for the whole faction
    TagType Tags = TagType::None;
    int ExpireAfterRestockSeconds = 0;
};

class FactionMerchItemDataManager : public DataManager<FactionMerchItemData> {
    TABLE_MANAGER(FactionMerchItemDataManager)
public:
    Ptr<FactionMerchItemData> GetItemByID(int id) const
    {
        return Find([&](const auto& item) { return item.ID == std::to_string(id); });
    }
    Ptr<FactionMerchItemData> GetItemByCurrencyTokenID(std::string_view tokenID) const; // which the item's own id is a part of
};

// What a restock of that store can bring.
class FactionMerchRestockData {
public:
    void Populate(const Record& record);

    std::string ID, Name, Description, gate; // two text keys
    List<int> Items, Weights;
};

class FactionMerchRestockDataManager : public DataManager<FactionMerchRestockData> {
    TABLE_MANAGER(FactionMerchRestockDataManager)
};
