/*
 * Holds the caption, colours and click event of a button. Caption and Shown both read the same
 * string, so a later change of it reaches both without another call.
 */
#pragma once
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

class ButtonWidget final : public Widget {
public:
    static Ref<ButtonWidget> Create(DevMenu& devMenu, const std::string& label, const std::string& caption = "",
                                    Callback<> onClickCallback = {}, Ref<GroupWidget> group = nullptr);

    Event<> OnClick;
    std::string caption;
    Color captionColor{1, 1, 1, 1}, buttonColor{0.30f, 0.45f, 0.60f, 1};

    std::string Caption() const override { return caption; }
    Node Shown() const override { return caption; }
};

}  // namespace Probeway::DevPanel
