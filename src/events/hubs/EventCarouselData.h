#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "engine/core/Math.h"

#include <array>
#include <optional>

class EventCarouselDataRaw;

// How an event is advertised: on the home, in the mail, among the offers.
class EventCarouselData {
public:
    void Populate(const EventCarouselDataRaw& raw);
    void Populate(const Record& record);

    std::string Title() const; // in the player's language
    std::string Description() const;
    bool IsActive() const; // both dates count in

    std::string ID, Type;
    std::string Prefab, MiniPrefab; // templates of the tile, and of the small one in the mail
    std::string LinkUri;            // without its scheme
    int Priority = 9999;            // low ones first
    ::Color Color;
    bool ColorProvided = false;
    List<std::string> Logos, Textures, TexturesForInbox, PrizeSlotOption1, PrizeSlotOption2, StarburstText, StarburstNum;
    std::array<std::string, 2> ExtraImages;
    std::optional<DateTime> StartDate, EndDate;

private:
    void ReadColor(std::string_view text);

    std::string m_title, m_description;
};

class EventCarouselDataManager : public DataManager<EventCarouselData> {
    BINARY_TABLE_MANAGER(EventCarouselDataManager)
};
