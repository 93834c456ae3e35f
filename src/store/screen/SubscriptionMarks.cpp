#include "store/screen/SubscriptionMarks.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/TemplateParts.h"

DESCRIBE(SubscriptionMarks) { FIELDS(subIconTemplate) }

void SubscriptionMarks::Populate(const List<std::string>& groups)
{
    while (listSubsIcon.Count() < groups.Count()) listSubsIcon.Add(Instantiate(subIconTemplate, Ref<SceneObject>(&GetObject())));
    for (int i = 0; i < listSubsIcon.Count(); ++i) {
        const Ref<Image>& icon = listSubsIcon[size_t(i)];
        const Ptr<SubscriptionGroupData> group =
            i < groups.Count() ? SubscriptionGroupDataManager::Instance().GetData(groups[size_t(i)]) : nullptr;
        Switch(icon, bool(group));
        if (group) ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->IconTexture2nd, icon);
    }
}
