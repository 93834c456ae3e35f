#pragma once
#include "events/hubs/EventBase_R46.h"
#include "events/hubs/HubSection.h"

class AudioClip;
class Book_R46;
class ChapterData;
class CircuitTileCell;
enum class BookType : int;

// The server's books of one kind, with the currency that they pay and the shop that takes it.
class EventEngagementCapping_R46 : public HubSection {
    COMPONENT(EventEngagementCapping_R46, HubSection)
public:
    void Populate(const List<Ptr<Book_R46>>& books, BookType type);
    bool FindAndEnterBook(std::string_view uniqueBookID);
    void UpdateShopBadging();
    void OnTapShopButton();
    void OnClickInfoButton();

    void OnEnabled() override;
    void OnFocusScreen() override;

    Ref<SceneObject> eventItem, shopNoti;
    Ref<Text> textRewardCurrency;
    Ref<Image> currencySpawnPoint;

private:
    void UpdateCurrencyNumber();
    void OnBattleShopTimeEnd(bool) { UpdateShopBadging(); }

    std::string m_rewardCurrencyID;
    bool m_isPremium = false;
};

class EventEngagementCappingTourScript_R46 : public EventBase_R46 {
    COMPONENT(EventEngagementCappingTourScript_R46, EventBase_R46)
public:
    // The tour of the tables that stands for a book of the server; none when this version does not know it.
    static Ptr<ChapterData> TourOf(const Book_R46& book);

    void Populate(const Ptr<Book_R46>& book);
    void OnTapEngagementCappingTour();
    bool IsBookID(std::string_view uniqueBookID) const;

    void OnFocusScreen() override;
    void OnEnabled() override;

    Ref<Text> txtTalentMinMax;
    Ref<SceneObject> BossFightSection;
    Ptr<AudioClip> UnlockTourSound;

private:
    void CheckLocks();
    void CheckBadge();
    void ChangeTimerToEnd();
    void HideIfExpired();

    Ptr<Book_R46> m_book;
    Ptr<CircuitTileCell> m_cell;
};
