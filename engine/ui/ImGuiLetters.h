#pragma once
// Dear ImGui 1.92 handles fonts and their texture differently from earlier versions. This header hides the difference.

#include <imgui/imgui.h>

namespace engine {

#if IMGUI_VERSION_NUM < 19200

inline float SizeOf(const ImFont& font) { return font.FontSize; }
inline const ImFont& LettersOf(const ImFont& font) { return font; }
/// Sets the font texture in all draw commands that have none, because they were made before it was on the graphics
/// card.
inline void UseLetters(ImDrawData& data, ImFontAtlas& atlas) {
    for (int i = 0; i < data.CmdListsCount; ++i)
        for (ImDrawCmd& command : data.CmdLists[i]->CmdBuffer)
            if (!command.TextureId) command.TextureId = atlas.TexID;
}
/// To be called when the window closes, because its textures are deleted with it.
inline void LoseTexture(ImFontAtlas& atlas) { atlas.TexID = nullptr; }

#else

inline float SizeOf(const ImFont& font) { return font.LegacySize; }
inline ImFontBaked& LettersOf(ImFont& font) { return *font.GetFontBaked(font.LegacySize); }
/// Sends new letters to the graphics card.
inline void UseLetters(ImDrawData& data, ImFontAtlas& atlas) { data.Textures = &atlas.TexList; }
inline void LoseTexture(ImFontAtlas& atlas) {
    for (ImTextureData* texture : atlas.TexList) {
        texture->SetTexID(ImTextureID_Invalid);
        texture->SetStatus(ImTextureStatus_WantCreate);
    }
}

#endif

}  // namespace engine
