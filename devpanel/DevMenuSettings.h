#pragma once
#include "engine/Prelude.h"
#include "general/ScriptableSingleton.h"

namespace Probeway::DevPanel {

class DevMenuSettings final : public Module::General::ScriptableSingleton<DevMenuSettings> {
public:
    int sortingOrder = 31000;
    Color backgroundColor{115 / 255.0f, 109 / 255.0f, 117 / 255.0f, 1};
    Color topPanelColor{92 / 255.0f, 85 / 255.0f, 95 / 255.0f, 1};
    Color textColor{1, 1, 1, 1};
    Color outlineColor{0, 0, 0, 1};
    bool useTouches = true;
    int minTouchesCount = 4;
    bool useLegacyInputKeys = false;
    // Names of buttons in `Input` that must be held together to open the panel.
    std::vector<std::string> pressedLegacyInputKeys = {"Q", "E"};
    FIELDS(sortingOrder, backgroundColor, topPanelColor, textColor, outlineColor, useTouches, minTouchesCount,
           useLegacyInputKeys, pressedLegacyInputKeys)
};

}  // namespace Probeway::DevPanel
