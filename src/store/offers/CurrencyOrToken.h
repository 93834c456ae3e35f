#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

class CurrencyData;
class Image;
class TokenData;

// What offers cost beside money, by its id: a currency, or a token with which superstars evolve.
class CurrencyOrToken {
public:
    explicit CurrencyOrToken(std::string_view id);
    explicit operator bool() const { return m_currency || m_token; } // a table knows it
    std::string Name(int64_t amount = 0) const;                      // beside that amount
    std::string Description() const;
    int64_t Owned() const;
    void ShowIcon(const Ref<Image>& icon) const; // hides it without one

private:
    std::string m_id;
    Ptr<CurrencyData> m_currency;
    Ptr<TokenData> m_token;
};
