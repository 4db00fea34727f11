#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// Makes a panel, once, as large as a share of the screen.
class ScalePanelController final : public Component {
public:
    void OnStart() override;

    Ref<Entity> _mainCanvas;                                             // the nearest one above when empty
    float _neededWidthValue = 0.4f, _neededWideScreenWidthValue = 0.3f;  // wide: more than 16 : 9
    bool _needChangeHeight = true;
    float _neededHeightValue = 0.7f;
    FIELDS(_mainCanvas, _neededWidthValue, _neededWideScreenWidthValue, _needChangeHeight, _neededHeightValue)
};

/// Copies where another element is, how it is turned and how large.
class UISynchronizer final : public Component {
public:
    void OnFrame() override;
    Ref<Element> targetUIElement;
    FIELDS(targetUIElement)
};
