#pragma once
// Dear ImGui 1.92 keeps letters, and their texture, in another way than the versions before it.

#include <imgui/imgui.h>

namespace engine {

#if IMGUI_VERSION_NUM < 19200

inline float SizeOf(const ImFont& font) { return font.FontSize; }
inline const ImFont& LettersOf(const ImFont& font) { return font; }
/// The texture is known only once the graphics card has it; what was drawn before refers to none.
inline void UseLetters(ImDrawData& data, ImFontAtlas& atlas) {
    for (int i = 0; i < data.CmdListsCount; ++i)
        for (ImDrawCmd& command : data.CmdLists[i]->CmdBuffer)
            if (!command.TextureId) command.TextureId = atlas.TexID;
}
/// To be called when the window closes, and its textures with it.
inline void LoseTexture(ImFontAtlas& atlas) { atlas.TexID = nullptr; }

#else

inline float SizeOf(const ImFont& font) { return font.LegacySize; }
inline ImFontBaked& LettersOf(ImFont& font) { return *font.GetFontBaked(font.LegacySize); }
/// Brings what is new of them to the graphics card.
inline void UseLetters(ImDrawData& data, ImFontAtlas& atlas) { data.Textures = &atlas.TexList; }
inline void LoseTexture(ImFontAtlas& atlas) {
    for (ImTextureData* texture : atlas.TexList) {
        texture->SetTexID(ImTextureID_Invalid);
        texture->SetStatus(ImTextureStatus_WantCreate);
    }
}

#endif

}  // namespace engine
