#pragma once
#include "data/DataManager.h"

class CurrencyData;
class SkinVisualData;
struct SkinsFlatBufferDataRaw;

// A skin that players can own. Its look is a row of its own.
class SkinData : public FlatRow<SkinsFlatBufferDataRaw> {
public:
    std::string_view SkinID() const { return ID; }
    std::string_view SSGroupID() const;
    int DisplayOrder() const;
    std::string_view SkinVisualID() const;
    Ptr<SkinVisualData> SkinVisual() const;

    Ptr<CurrencyData> Currency() const;
    int Cost() const;
    Ptr<CurrencyData> DuplicateRewardCurrency() const; // what a second one turns into
    int DuplicateRewardValue() const;
};
class SkinDataManager : public DataManager<SkinData> {
    BINARY_TABLE_MANAGER(SkinDataManager)
public:
    Ptr<SkinData> Find(const SkinVisualData& visual); // the first one that looks so
    List<Ptr<SkinData>> FindAll(std::string_view groupID);
    std::string GetSkinBoostGroupID(std::string_view groupID); // empty for a group without skins
    // Whether a look stands before another one: the group's own first.
    static bool SortByDisplayOrder(const Ptr<SkinVisualData>& a, const Ptr<SkinVisualData>& b);

protected:
    void Clear() override;
    void PostLoad() override;

private:
    Map<std::string_view, Ptr<SkinData>> m_byVisual;
};
