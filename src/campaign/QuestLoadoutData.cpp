#include "campaign/QuestLoadoutData.h"

std::string QuestLoadoutData::WrestlerID() const
{
    NOT_BUILT();
    return {};
}
int QuestLoadoutData::WrestlerLevel() const
{
    NOT_BUILT();
    return 1;
}
int QuestLoadoutData::AILevel() const
{
    NOT_BUILT();
    return 1;
}
std::string QuestLoadoutData::SkinVisualID() const
{
    NOT_BUILT();
    return {};
}
int QuestLoadoutData::SkinBoostCount() const
{
    NOT_BUILT();
    return 0;
}
std::string QuestLoadoutData::StatScalingId() const
{
    NOT_BUILT();
    return {};
}
Ptr<BeltTemplateData> QuestLoadoutData::BeltTemplate() const
{
    NOT_BUILT();
    return nullptr;
}
List<QuestLoadoutEntry> QuestLoadoutData::Entries() const
{
    NOT_BUILT();
    return {};
}
List<Ptr<Trainer>> QuestLoadoutData::Trainers() const
{
    NOT_BUILT();
    return {};
}
List<float> QuestLoadoutData::AIStatsFactors() const
{
    NOT_BUILT();
    return List<float>(15, 1.0f);
}
