#pragma once
#include "engine/scene/Component.h"
#include "store/offers/OfferSectionData.h"
#include "ui/text/Countdown.h"

class Image;
class Text;

// The title above a section of the store, with the time until the section ends.
class StoreRowTitle : public Component {
    COMPONENT(StoreRowTitle, Component)
public:
    void Populate(const Ptr<OfferSectionData>& section);
    void OnClickToolTiP();

    void OnFrame() override;

    Ref<Text> mTitleNameText, mSubTitleText;
    Ref<Image> mHeaderImg;
    Ref<SceneObject> mTooltipBtn;

private:
    void ShowSubtitle();

    std::string m_subtitle, m_toolTip; // the former may have a place for the time
    bool m_hasTimer = false;
    Countdown m_countdown;
};
