#include "game/Hud/SafeAreaUtility.h"

#include "engine/render/CameraView.h"
#include "engine/script/ScriptWords.h"
#include "engine/ui/Interface.h"

SafeAreaUtility::Rect SafeAreaUtility::GetSafeArea() {
    const engine::Vec4 kept = engine::Interface::SafeArea();
    const engine::Vec2 screen = engine::ScreenSize::Get();
    return {kept.x, kept.y, screen.x - kept.x - kept.z, screen.y - kept.y - kept.w};
}

SafeAreaUtility::Rect SafeAreaUtility::CutEnds(Rect screen, float top, float bottom) {
    if (screen.height >= screen.width) {
        screen.y += bottom * screen.height;
        screen.height *= 1 - top - bottom;
    } else {
        screen.x += top * screen.width;
        screen.width *= 1 - top - bottom;
    }
    return screen;
}

SafeAreaUtility::Rect SafeAreaUtility::ApplyCutoutTop(Rect screen) { return CutEnds(screen, NotchScreenProportion, 0); }
SafeAreaUtility::Rect SafeAreaUtility::ApplyCutoutBottom(Rect screen) {
    return CutEnds(screen, 0, NotchScreenProportion);
}
SafeAreaUtility::Rect SafeAreaUtility::ApplyCutoutDouble(Rect screen) {
    return CutEnds(screen, NotchScreenProportion, NotchScreenProportion);
}
SafeAreaUtility::Rect SafeAreaUtility::ApplyCutoutIPhoneX(Rect screen) {
    Rect left = ApplyCutoutDouble(screen);
    if (screen.height < screen.width) {
        left.y += HomeButtonNotchScreenProportion * screen.height;
        left.height *= 1 - HomeButtonNotchScreenProportion;
    }
    return left;
}

/// Lets a script play on a screen with such a notch.
SCRIPT_COMMAND("cutout WHERE", [](engine::ScriptRun& run, const std::vector<std::string>& words) {
    using Utility = SafeAreaUtility;
    const engine::Vec2 size = engine::ScreenSize::Get();
    const Utility::Rect screen{0, 0, size.x, size.y};
    const std::map<std::string, Utility::Rect> ways{
        {"top", Utility::ApplyCutoutTop(screen)},
        {"bottom", Utility::ApplyCutoutBottom(screen)},
        {"both", Utility::ApplyCutoutDouble(screen)},
        {"sides", Utility::ApplyCutoutIPhoneX(screen)},
    };
    const auto found = ways.find(words[1]);
    if (found == ways.end()) return run.Fail("a cutout is top, bottom, both or sides, not " + words[1]);
    const Utility::Rect& free = found->second;
    engine::Interface::SetSafeArea({free.x, free.y, size.x - free.x - free.width, size.y - free.y - free.height});
})
