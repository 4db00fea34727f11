#pragma once
#include "devpanel/DevMenuBehaviour.h"
#include "devpanel/Widgets/ButtonWidget.h"
#include "devpanel/Widgets/DropdownWidget.h"
#include "devpanel/Widgets/InputWidget.h"
#include "devpanel/Widgets/SliderWidget.h"
#include "devpanel/Widgets/SwitchWidget.h"

/// A page with one control of every kind, which records their events.
class WidgetsPage final : public Probeway::DevPanel::DevMenuBehaviour {
public:
    void SetWidgets() override;
    void Hear(const std::string& what) { heard += what + " "; }
    static inline std::string heard;
    static inline bool fails = false;
};
