#include "core/EngineUtils.h"

#include "app/assets/ZQXLODManager.h"
#include "core/EngineExtensions.h"
#include "core/RectTransformExtensions.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Curve.h"
#include "engine/core/HoldFlag.h"
#include "engine/physics/Collider.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "tests/support/ScreenTest.h"

TEST(EngineExtensions, ACopyIsPlacedAsItsTemplate)
{
    TestRun run;
    SceneObject &parent = SceneObject::Make("parent"), &tile = SceneObject::MakeUI("tile");
    parent.GetTransform().SetPosition({5, 5, 5});
    parent.GetTransform().SetLocalScale({3, 3, 3});
    EngineExtensions::SetLocalPositionX(tile.GetTransform(), 4);
    EngineExtensions::AddLocalPositionX(tile.GetTransform(), 6);
    EngineExtensions::SetLocalScaleY(tile.GetTransform(), 2);
    tile.GetTransform().SetLocalEulerAngles({0, 0, 90});
    const Ref<Image> image = tile.AddComponent<Image>();

    const Transform& copy = EngineExtensions::InstantiateAsChild(parent, tile)->GetTransform();
    EXPECT_EQ(copy.GetLocalPosition(), Vector3(10, 0, 0));
    EXPECT_EQ(copy.GetLocalScale(), Vector3(1, 2, 1));
    EXPECT_EQ(copy.GetLocalRotation(), Quaternion());

    const HoldFlag slow(ZQXLODManager::forceLowEndDevice);
    const Ref<Image> fast = EngineExtensions::InstantiateAsChild(parent, image);
    EXPECT_EQ(fast->GetMaterial()->GetName(), "FastUI");
    TFUtils::FixBugOverflowOnLowHD(parent);
    EXPECT_EQ(fast->GetMaterial()->GetName(), "UI/Default");

    EXPECT_EQ(EngineUtils::InstantiateAsChild(nullptr, parent, {1, 2, 3})->GetTransform().GetLocalPosition(), Vector3(1, 2, 3));
    EXPECT_NE(EngineUtils::InstantiateWithUniqueID(tile, "a")->GetName(), EngineUtils::InstantiateWithUniqueID(tile, "a")->GetName());
    EXPECT_EQ(parent.ChildCount(), 3);
    EngineExtensions::DestroyAllChildren(parent);
    EXPECT_EQ(parent.ChildCount(), 0);

    EXPECT_EQ(EngineUtils::FindSceneObject<Image>("tile"), image);
    EXPECT_THROW(EngineUtils::FindSceneObject<Image>("parent", true), MissingReference);
    EXPECT_THROW(EngineUtils::FindSceneObject("nobody"), MissingReference);
}

TEST(EngineExtensions, TheKindsOfParentAndSourceDecideOnRotationAndShader)
{
    TestRun run;
    const HoldFlag slow(ZQXLODManager::forceLowEndDevice);
    SceneObject &parent = SceneObject::MakeUI("parent"), &tile = SceneObject::MakeUI("tile");
    Transform& place = parent.GetTransform();
    place.SetLocalEulerAngles({0, 0, 30});
    tile.GetTransform().SetLocalEulerAngles({0, 0, 90});
    const Ref<Image> ground = parent.AddComponent<Image>(), image = tile.AddComponent<Image>();
    const auto isFast = [](const Image& shown) { return shown.GetMaterial() && shown.GetMaterial()->GetName() == "FastUI"; };
    const auto describeLastChild = [&] {
        const SceneObject& copy = *parent.Children().back();
        return std::pair(std::lround(copy.GetTransform().GetEulerAngles().z), isFast(*copy.GetComponent<Image>()));
    };

    const struct {
        std::function<void()> instantiate;
        long degrees;
        bool isFast;
    } cases[] = {
        {[&] { EngineExtensions::InstantiateAsChild(place, tile); }, 30, true},
        {[&] { EngineExtensions::InstantiateAsChild(place, image); }, 30, true},
        {[&] { EngineExtensions::InstantiateAsChild(place, Ref<Object>(tile)); }, 30, true},
        {[&] { EngineExtensions::InstantiateAsChild(place, Ref<Object>(image)); }, 30, false},
        {[&] { EngineExtensions::InstantiateAsChild(parent, Ref<Object>(tile)); }, 90, true},
        {[&] { EngineExtensions::InstantiateAsChild(parent, Ref<Object>(image)); }, 90, false},
        {[&] { EngineExtensions::InstantiateAsChild(parent, Ref<Transform>(tile.GetTransform())); }, 30, true},
    };
    for (const auto& row : cases) {
        row.instantiate();
        EXPECT_EQ(describeLastChild(), std::pair(row.degrees, row.isFast)) << "row " << &row - cases;
    }
    EXPECT_FALSE(isFast(*ground));
    EngineExtensions::InstantiateAsChild(place, Ref<Transform>(tile.GetTransform()));
    EXPECT_TRUE(isFast(*ground));
}

TEST(EngineExtensions, ListsAndSteps)
{
    TestRun run;
    List<int> list = {1, 2};
    EngineExtensions::UnionWith(list, {2, 3, 3});
    EXPECT_EQ(EngineExtensions::AddRangeExt(list, {1}), 4);
    EXPECT_EQ(EngineExtensions::FindIndexes(list, [](int n) { return n == 1; }), (List<int>{0, 3}));
    EXPECT_EQ(EngineExtensions::FindAll(list, [](int n) { return n > 1; }), (List<int>{2, 3}));
    EXPECT_EQ(EngineUtils::ListToString(List<int>{7, 8}, "ids"), "ids:\n[0] 7\n[1] 8\n");
    EXPECT_EQ(EngineUtils::CollectionToString(List<int>{7}, "ids"), "ids:\n[7]\n");
    EXPECT_EQ(EngineUtils::DictionaryToString(Map<std::string, int>{{"a", 1}}, "counts"), "counts:\n{ a, 1 }\n");

    const List<Ref<Component>> components = {SceneObject::MakeUI("a").AddComponent<Image>(), nullptr};
    EXPECT_EQ(TFUtils::CloneAndCastList<Image>(components).Count(), 2);
    EXPECT_THROW(TFUtils::CloneAndCastList<Canvas>(components), InvalidConversion);

    run.Frames(2);
    EXPECT_FLOAT_EQ(EngineExtensions::TickTowards(0, 10, -60), 1);
    EXPECT_FLOAT_EQ(EngineExtensions::TickTowards(10, 0, 60, 120), 8);
    EXPECT_EQ(EngineExtensions::TickTowards(0, 0.5f, 60), 0.5f);
}

TEST(EngineUtils, ShortensLargeNumbers)
{
    TestRun run;
    const std::string thousand = ZQXLocalization::Get("!!NUM_ABBREV_THOUSAND"), million = ZQXLocalization::Get("!!NUM_ABBREV_MILLION"),
                      billion = ZQXLocalization::Get("!!NUM_ABBREV_BILLION");
    const std::pair<double, std::string> cases[] = {{0, "0"}, {999, "999"}, {-999, "-999"}, {1000, "1" + thousand},
        {1500, "1.5" + thousand}, {1050, "1.05" + thousand}, {1005, "1" + thousand}, {12345, "12.3" + thousand}, {123456, "123" + thousand},
        {1234567, "1.23" + million}, {2147483647, "2.14" + billion}, {1.5e12, "1.5"}, {-1234, "-1.2" + thousand},
        {-123456, "-123" + thousand}};
    for (const auto& [number, text] : cases) EXPECT_EQ(EngineUtils::FormatTruncateLargeNum(number), text);

    EXPECT_EQ(EngineUtils::FormatAmountToStringWithCommas(0), "Nil");
    EXPECT_EQ(EngineUtils::FormatAmountToStringWithCommas(-1, false, true), "$0");
    EXPECT_EQ(EngineUtils::FormatAmountToStringWithCommas(1250, true, true), "$1,250.00");
    EXPECT_EQ(EngineUtils::FormatAmountToStringWithCommas(2500000), "2.50 M");
    const std::pair<int, const char*> amounts[] = {{0, "Nil"}, {999999, "999999"}, {1250000, "1.25 M"}, {2000000000, "2.00 B"}};
    for (const auto& [amount, text] : amounts) EXPECT_EQ(EngineUtils::FormatResourceAmountToString(amount), text);
}

TEST(EngineUtils, ReadsAndWritesColours)
{
    EXPECT_EQ(EngineUtils::ColorFromHex("FF0000"), Color::FromBytes(255, 0, 0));
    EXPECT_EQ(EngineUtils::ColorFromHex("80"), Color::FromBytes(128, 255, 255));
    EXPECT_EQ(EngineUtils::ColorFromHex("0102030405"), Color::FromBytes(1, 2, 3, 4));
    EXPECT_THROW(EngineUtils::ColorFromHex("#FF000"), FormatError);
    EXPECT_EQ(EngineUtils::ColorFromZQXString("[255, 128, 0]"), Color::FromBytes(255, 128, 0));
    EXPECT_EQ(EngineUtils::ColorFromZQXString(""), Color::FromBytes(0, 0, 0));
    EXPECT_THROW(EngineUtils::ColorFromZQXString("[1,2]"), FormatError);
    EXPECT_EQ(EngineExtensions::ToHexString({1, 0.5f, 0, 0}), "FF7F00");
}

TEST(EngineUtils, SmallSums)
{
    EXPECT_FLOAT_EQ(EngineUtils::RoundToDecimalPlaces(2.125f, 2), 2.12f);
    EXPECT_EQ(EngineUtils::Snap(2, 5), 4);
    EXPECT_TRUE(EngineUtils::PointIsInsideSphere({3, 4}, {}, 5));
    EXPECT_FALSE(EngineUtils::InRange(4.9f, {}, {3, 4}));
    EXPECT_EQ(EngineUtils::CalculateTimeOverDistance(List<Vector3>{{}, {3, 4}, {3, 9}}, 2), 5);
    EXPECT_EQ(EngineUtils::QuadraticCurveLerp({}, {1, 2}, {2, 0}, 0.5f), Vector3(1, 1));
    const Curve bell = EngineUtils::CreateAnimationBellCurve(4);
    EXPECT_EQ((List<float>{bell.At(0), bell.At(2), bell.At(4)}), (List<float>{0, 1, 0}));
}

TEST(EngineUtils, AShakeEndsWhereItBegan)
{
    TestRun run;
    Transform& place = SceneObject::Make("sign").GetTransform();
    place.SetLocalPosition({1, 2, 3});
    List<float> ways;
    const RoutineHandle shake = place.StartRoutine(EngineUtils::ShakeRoutine(place, EngineUtils::TransformProperty::LOCAL_POSITION, 1, 10,
        5, true, [&](Vector3 now) { ways.Add(Distance(now, Vector3(1, 2, 3))); }));
    EXPECT_NE(place.GetLocalPosition(), Vector3(1, 2, 3));
    ASSERT_TRUE(run.Until([&] { return !shake; }));
    EXPECT_EQ(ways.Count(), 10);
    EXPECT_LT(ways.back(), ways.front());
    EXPECT_EQ(place.GetLocalPosition(), Vector3(1, 2, 3));
}

TEST(EngineUtils, ShapesForDevelopers)
{
    TestRun run;
    SceneObject& top = SceneObject::Make("top");
    top.SetLayer(5);
    const Color red{1, 0, 0, 1};
    const Ref<SceneObject> left = EngineUtils::CreateDebugPrimitive(Mesh::Shape::Cube, "left", red, top, {-2, 0}, {1, 1, 1});
    EngineUtils::CreateDebugPrimitive(Mesh::Shape::Cube, "right", red, top, {2, 0}, {1, 3, 1});
    EXPECT_EQ(left->GetLayer(), 5);
    EXPECT_EQ(EngineUtils::CalculateTotalRenderBounds(top), (Bounds{{}, {5, 3, 1}}));
    EXPECT_EQ(EngineUtils::CalculateTotalMeshBounds(top), (Bounds{{}, {1, 1, 1}}));
    EXPECT_THROW(EngineUtils::CalculateTotalColliderBounds(top), MissingReference);

    EngineUtils::SetVerticeColors(*left, red, false);
    List<Color> firstColors;
    for (const auto& [mesh, colors] : EngineUtils::GetVerticeColors(top)) firstColors.Add(colors[0]);
    EXPECT_EQ(firstColors, (List<Color>{red, Color()})) << "cubes share no colours";
    EngineUtils::SetSortingLayerRecursive(top, "UI");
    EXPECT_EQ(left->GetComponent<Renderer>()->GetSortingLayer(), "UI");

    EXPECT_EQ(EngineUtils::CreateLineRenderer("way", red, {{0, 0}, {1, 1}}, 2, "UI")->GetPointCount(), 2);
    EngineUtils::ClearDebugPrimitives();
    EXPECT_EQ(top.ChildCount(), 0);
}

using RectTransformExtensionsTest = ScreenTest;

TEST_F(RectTransformExtensionsTest, PlacesAndCopies)
{
    SceneObject& box = AddBox("box", {10, 20, 100, 50});
    Frames(1);
    RectTransform& place = box.GetRectTransform();
    const Canvas& canvas = *box.GetComponentAbove<Canvas>();
    EXPECT_EQ(RectTransformExtensions::GetScreenRect(place, canvas), (Rect{10, Screen::Size().y - 70, 100, 50}));

    place.SetPivot({0.5f, 0.25f});
    RectTransformExtensions::SetLeftTopPosition(place, {0, 0});
    EXPECT_EQ(place.GetLocalPosition(), Vector3(50, -37.5f));

    SceneObject& other = SceneObject::Make("other");
    EXPECT_FALSE(RectTransformExtensions::CopyComponentInChildren<BoxCollider>(box, other));
    SceneObject::Make("child", box).AddComponent<BoxCollider>().size = {2, 3, 4};
    EXPECT_EQ(RectTransformExtensions::CopyComponentInChildren<BoxCollider>(box, other)->size, Vector3(2, 3, 4));
    RectTransformExtensions::CopyComponentInChildren<Collider>(box, other);
    EXPECT_EQ(other.GetComponents<Collider>().Count(), 1);
}
