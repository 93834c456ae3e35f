#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

class OffersData;

ENUM(SidebarLinkLocation, Home = 0, Home2, Home3, SuperstarHub)
ENUM(SidebarLinkType, All = 0, Offer, Advert)

// A link that the home or another screen shows as a button.
class SidebarLinkData {
public:
    Ptr<OffersData> GetOffer() const
    {
        NOT_BUILT();
        return nullptr;
    }
    int64_t GetSecondsLeft() const
    {
        NOT_BUILT();
        return 0;
    }
    std::string GetUri() const { return Uri; }
    bool IsAdvert() const { return Type == SidebarLinkType::Advert; }

    std::string ID, OfferId, IconTexture, DisplayName, Uri, iapProduct;
    int Priority = 0, Duration = 0;
    bool ShowTimer = false;
    SidebarLinkType Type = SidebarLinkType::All;
};

class SidebarLinkDataManager {
public:
    static SidebarLinkDataManager& Instance()
    {
        static SidebarLinkDataManager instance;
        return instance;
    }
    Ptr<SidebarLinkData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
    List<Ptr<SidebarLinkData>> GetActiveLinks(SidebarLinkLocation location, SidebarLinkType type)
    {
        NOT_BUILT();
        return {};
    }
    List<Ptr<SidebarLinkData>> GetSidebarLinkDatas(std::string_view offerId)
    {
        NOT_BUILT();
        return {};
    }
};
