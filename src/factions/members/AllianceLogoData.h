#pragma once
#include "data/DataManager.h"

class CurrencyData;
class Image;
class Sprite;

// An emblem that a faction can take.
class AllianceLogoData {
public:
    void Populate(const Record& record);
    bool IsUnlocked() const;             // by the level of the player's faction
    std::string GetRequirements() const; // a line for each

    std::string ID;
    int Index = 0;                  // its place among the others
    std::string Name;               // the key of a text; a faction's symbol names it
    std::string Filename;           // of its picture
    List<int> requirements;         // levels
    Ptr<CurrencyData> CostCurrency; // none when it is free
    int CostAmount = 0;
};

// All of them, and the way from the symbol of any faction to its picture:
//
//     AllianceLogoDataManager::LoadLogoIconFromODL(faction->Symbol, emblem);
class AllianceLogoDataManager : public DataManager<AllianceLogoData> {
    TABLE_MANAGER(AllianceLogoDataManager)
public:
    // A symbol is the key of a name, an id that stands for the key, or the name as players read it.
    Ptr<AllianceLogoData> GetAllianceLogoData(std::string_view symbol) const; // may be none

    static void LoadLogoIconFromODL(const std::string& symbol, const Ref<Image>& image); // leaves the image without such a row
    static Ptr<Sprite> GetSprite(std::string_view symbol);                               // the first row's for an unknown one
    static Ptr<Sprite> GetSprite(const Ptr<AllianceLogoData>& row);
    static Ptr<Sprite> GetSprite(int position);
    static Ptr<Sprite> GetSpriteFromID(std::string_view id);
    static Ptr<Sprite> GetDefaultSprite() { return GetSprite(0); }
    static Ptr<Sprite> GetSelfSprite(); // of the player's faction; may be none
};
