#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "ui/text/Countdown.h"

class Image;
class OffersData;
class RBECarouselData;
class RBEEventData;
class Text;
class ZQXIAPProduct;

// A card on the screen of a contest: something that helps there, or runs beside it. A tap leads to it.
class RBECarouselTile_R44 : public Component {
    COMPONENT(RBECarouselTile_R44, Component)
public:
    void Populate(const Ptr<RBECarouselData>& carouselData, const Ptr<RBEEventData>& wrapperRBE);
    void OnClickedCarousel();

    void OnFrame() override;
    void OnDestroyed() override;

    Ref<Text> typeText, descText, timerText;
    Ref<Text> battleLeftVal, earnedVal, attemptVal; // how far the player is, by the kind of card
    Ref<Image> carouselImage, currencyIcon;
    Ref<SceneObject> priceGroup, timerGroup;
    Ref<Text> offerPrice;

private:
    void ShowPicture();
    void ShowTarget();
    void FillName(const std::string& name);
    void ShowTask();
    void ShowContest();
    void ShowChapter();
    void ShowFightCard();
    void ShowOffer();
    void ShowLoot();
    void OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);

    Ptr<RBECarouselData> _data;
    Ptr<RBEEventData> m_wrapper;
    Ptr<OffersData> _offer;
    Countdown m_countdown;
    bool timeUp = false;
};
