#include "superstars/hub/RosterSuperstarClassStyleInfoScript.h"

#include "battle/rules/RPS.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

DESCRIBE(RosterSuperstarClassStyleInfoScript)
{
    TEMPLATE("Prefabs/frontEnd_ss_class_info");
    FIELDS(ClassIcon, StyleIcon, StrongAgainstIcon, WeakAgainstIcon, StrongClassNameText, StrongStyleNameText, WeakClassNameText,
        WeakStyleNameText, ClassDescText, StyleDescText)
    OPTIONAL_FIELDS(UserClassnameText, UserStyleNameText)
}

Routine RosterSuperstarClassStyleInfoScript::PushRoutine(Ptr<ScreenInfo> info)
{
    const auto superstar = info->Get<Ptr<WrestlerItem>>("wrestler");
    const List<int> focus = superstar->GetGemFocusList();
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (sprites && !focus.empty()) {
        ClassIcon->SetSprite(sprites->GetClassGemSprite(focus[0]));
        StyleIcon->SetSprite(sprites->GetClassGemSprite(focus[0], superstar->Form->SSGroup()->SuperstarStyle()));
    }
    Write(UserClassnameText, ToUpper(superstar->GetClassName()));
    Write(UserStyleNameText, ToUpper(superstar->GetSubclassName()));
    Write(ClassDescText, ZQXLocalization::Get(superstar->GetClassInfo()));
    Write(StyleDescText, ZQXLocalization::Get(superstar->GetClassAndStyleInfo()));
    if (const Ptr<EraAndStableData> own = superstar->GetClassData()) {
        const SuperstarStyleType style = superstar->GetAgainstStyle();
        Show({StrongAgainstIcon, StrongClassNameText, StrongStyleNameText}, RPS::GetStrongAgainstColor(own->ID), style);
        Show({WeakAgainstIcon, WeakClassNameText, WeakStyleNameText}, RPS::GetWeakAgainstColor(own->ID), style);
    }
    co_await UIScreen::PushRoutine(info);
}

void RosterSuperstarClassStyleInfoScript::Show(const Rival& rival, const std::string& classID, SuperstarStyleType style)
{
    if (classID.empty()) return;
    const GemType gem = EraAndStableDataManager::GetGemTypeForClass(classID);
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance())
        rival.icon->SetSprite(sprites->GetClassGemSprite(gem, NameOf(style)));
    Write(rival.name, WrestlerItem::GetClassName(gem));
    Write(rival.style, WrestlerItem::GetSubclassName(NameOf(style)));
}
