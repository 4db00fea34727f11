#include <gtest/gtest.h>

#include "engine/ui/Canvas.h"
#include "game/Markers/Indication/IndicationStrategy.h"
#include "game/Markers/TutorialManager.h"
#include "tests/game/GameWorld.h"

namespace {

struct IndicationWorld : GameWorld {
    IndicationWorld()
        : GameWorld(R"({"entities": [
        {"name": "Camera", "components": [{"type": "CameraView"}]}, {"name": "Guitar", "position": [0, 0, 4]},
        {"name": "Layer", "components": [{"type": "Canvas"}, {"type": "Element"}]},
        {"name": "Tutorials", "components": [{"type": "TutorialManager", "markersParent": "Layer", "pointerTemplate": "template:ui/AnimationPointer",
          "markerAdTemplate": "template:ui/AdPointer"}]}]})") {
        TutorialManager::Instance()->ApplySettings(Find("Camera"), GameWorld::Find<CameraView>());
        indication.SetContext({Find("Guitar"), Find("Guitar"), UP, UP, [] { return std::string("guitar"); }});
    }
    /// What is visible: "m" for a mark, "o" for its offer, "b" for a bubble.
    std::string Seen() {
        Run(0.3);
        std::string seen;
        for (const Ref<AdPointerView>& mark : Scenes::FindAll<AdPointerView>())
            seen += mark->adContainer->ActiveSelf() ? "mo" : "m";
        if (TutorialManager::Instance()->AnimationMarkerHasInCat(Find("Guitar"))) seen += "b";
        return seen;
    }
    IndicationComponent indication;
};

}  // namespace

TEST(Indication, ShowsWhatItsKindSaysAndTakesItAwayAgain) {
    IndicationWorld world;
    using Kind = EMarkerIndicationType;
    const std::pair<Kind, const char*> kinds[] = {{Kind::Default, "mo"},
                                                  {Kind::OnlyBubble, "b"},
                                                  {Kind::DefaultMarkerWithoudADIcon, "m"},
                                                  {Kind::AdMarkerPlusBubbleInsteadOfAdIcon, "m"},
                                                  {Kind::None, ""},
                                                  {Kind(99), ""},
                                                  {Kind::Default, "mo"}};
    for (const auto& [kind, seen] : kinds) {
        SCOPED_TRACE(EnumName(kind));
        world.indication.SwitchStrategy(kind);
        EXPECT_EQ(world.Seen(), seen);
        world.indication.Refresh();
        EXPECT_EQ(world.Seen(), seen);
    }
    world.indication.Clear();
    world.indication.Clear();
    EXPECT_EQ(world.Seen(), "") << "what is paid for asks for nothing";
}
