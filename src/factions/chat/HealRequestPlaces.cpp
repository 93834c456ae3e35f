#include "factions/chat/HealRequestPlaces.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/chat/HealHelp.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(HealRequestPlace)
{
    FIELDS(position, tile, points, face, healPoint)
    BUTTONS(OnClick)
}
DESCRIBE(HealRequestPlaces)
{
    FIELDS(places, placeTemplate)
    OPTIONAL_FIELDS(helpAvailable, HelpStack_Root, HelpStack_Text)
}

void HealRequestPlace::Populate(const Ptr<WrestlerItem>& superstar)
{
    Switch(position, !superstar);
    Switch(tile, bool(superstar));
    Switch(points, bool(superstar));
    if (!superstar) return;
    const auto asked = PlayerInfoScript::Player().HealRequestedSSData.Get(superstar->GetOriginalWrestlerID());
    SharedSpritesHolder::Instance()->LoadWrestlerPortrait_R33(superstar->PortraitTexture(), face);
    healPoint->SetText(Grouped(asked.progressCurrent) + "/" + Grouped(asked.progressMax));
}

void HealRequestPlace::OnClick() { HealHelp::OpenRequest(); }

// ---- All places

void HealRequestPlaces::OnEnabled()
{
    PlayerInfoScript::Player().OnHealRequestedSSChanged += Bind(this, &HealRequestPlaces::UpdateWrestlerHelp);
    UpdateWrestlerHelp();
}
void HealRequestPlaces::OnDisabled()
{
    if (PlayerInfoScript::Instance())
        PlayerInfoScript::Player().OnHealRequestedSSChanged -= Bind(this, &HealRequestPlaces::UpdateWrestlerHelp);
}

void HealRequestPlaces::OnFrame()
{
    if ((m_age += Clock::UnscaledDelta()) >= 1) UpdateWrestlerHelp();
}

void HealRequestPlaces::UpdateWrestlerHelp()
{
    m_age = 0;
    HealHelp::ForgetHealed();
    const int count = MiscParams::Instance().HealRequestSlotCount;
    while (places->ChildCount() < count) Instantiate(placeTemplate, places);
    List<Ptr<WrestlerItem>> asked;
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers)
        if (PlayerInfoScript::Player().HealRequestedSSData.Contains(superstar->GetOriginalWrestlerID())) asked.Add(superstar);
    for (int i = 0; i < places->ChildCount(); ++i)
        places->GetChild(i).GetComponent<HealRequestPlace>()->Populate(i < asked.Count() ? asked[size_t(i)] : nullptr);
    Write(helpAvailable, ZQXLocalization::Fill("!!ALLIANCE_HELP_REMAINING", HealHelp::CountFreePlaces(), count));
    const int inNeed = HealHelp::CountThoseInNeed();
    Switch(HelpStack_Root, inNeed > 0);
    Write(HelpStack_Text, Grouped(inNeed));
}
