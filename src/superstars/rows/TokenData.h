/*
 * Holds one token row as text keys, names and a texture path rather than loaded assets; its
 * methods turn these into a colour, a picture or an offer when asked.
 */
#pragma once
#include "data/DataManager.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class Image;

// An evolution token.
class TokenData {
public:
    std::string ID;
    std::string Name, Desc; // text keys
    int Rarity = 1;
    std::string TokenTexture, TokenColor;
    void Populate(const Record& record);

    const std::string& UpsellGrabBag() const; // offered to those who lack it
    Color GetTokenColorForText() const;
    void LoadTextureToImage(const Ref<Image>& image) const;

private:
    std::string m_upsell;
};
class TokenDataManager : public DataManager<TokenData> {
    TABLE_MANAGER(TokenDataManager)
};
