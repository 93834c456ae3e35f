#include "engine/core/Json.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "factions/invasion/city/InvasionMapCylinderSpinWithMouse_r28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionBonusData.h"
#include "tests/support/TestRun.h"

TEST(InvasionParts, BonusesOfCitiesAreSamples)
{
    TestRun run;
    EXPECT_EQ(InvasionBonusDataManager::Instance().GetDataCount(), 0) << "their tables are never asked for";
    EXPECT_EQ(InvasionBonusLevelDataManager::Instance().GetDataCount(), 0);
    const Ref<InvasionBonusController_r28> bonuses = InvasionBonusController_r28::Instance();
    const List<Ptr<InvasionBonusItem>> ofCity = bonuses->GetAllBonusesByCity("2:5");
    ASSERT_EQ(ofCity.size(), 1u);
    EXPECT_EQ(ofCity[0]->cityID, "2:5");
    EXPECT_EQ(ofCity[0]->ID, ofCity[0]->data->ID);
    EXPECT_EQ(bonuses->GetBonusByID("7")->state, eInvasionBonusState::Unavailable);
    EXPECT_EQ(int(eInvasionBonusFunctionType::BOTCH_SPECIAL), 39);
}

TEST(InvasionParts, NamesInKoreanAndJapaneseAreKnown)
{
    const struct {
        const char* name;
        bool isOne;
    } cases[] = {{"Gardener Odile", false}, {"", false}, {"Jürgen", false}, {"Kim 김", true}, {"さくら", true}, {"漢", true}};
    for (const auto& c : cases) EXPECT_EQ(FactionInvasionManager_R28::IsKoreanOrJapaneseCharacter(c.name), c.isOne) << c.name;
}

TEST(InvasionParts, TheGroundOfACityComesBackFromBeyondItsEnds)
{
    TestRun run;
    using Spin = InvasionMapCylinderSpinWithMouse_r28;
    const struct {
        Routine (Spin::*settle)(Quaternion);
        float from, to; // degrees
    } cases[] = {{&Spin::AngleAdjustMinus, -20, 0}, {&Spin::AngleAdjustPlus, 60, 40}, {&Spin::AngleAdjustWhenWorldEnd, 60, 40}};
    for (const auto& c : cases) {
        Spin& spin = SceneObject::Make("Spin").AddComponent<Spin>();
        TestRun::Frames(2); // without a map it turns back at first
        spin.GetTransform().SetRotation(Quaternion::Around({1, 0, 0}, c.from));
        spin.StartRoutine((spin.*c.settle)(Quaternion::Around({1, 0, 0}, c.to)));
        EXPECT_NE(spin.InputAllowStatus, InputAllowDirection::both);
        EXPECT_TRUE(TestRun::Until([&] { return spin.InputAllowStatus == InputAllowDirection::both; }, 5));
        EXPECT_NEAR(spin.GetTransform().GetRotation().x, Quaternion::Around({1, 0, 0}, c.to).x, 0.001f) << c.from;
    }
}
