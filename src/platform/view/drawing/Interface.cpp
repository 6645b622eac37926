#include "platform/view/drawing/Interface.h"

#include "platform/ui/Canvas.h"
#include "platform/ui/DrawList.h"
#include "platform/view/Renderers.h"
#include "platform/view/drawing/Flats.h"
#include "platform/view/drawing/Shaders.h"
#include "platform/view/drawing/Sheets.h"
#include "platform/view/drawing/World.h"

#include <algorithm>
#include <map>

namespace Vantor::Platform {

bool IsForCanvases(const Camera& camera) {
    return std::ranges::any_of(Canvas::Active(), [&](const Canvas* canvas) { return canvas->DrawnBy().Get() == &camera; });
}

// A model, sprite or effect that stands between the images.
static void DrawThing(const DrawStep& step, const Matrix4& toClip) {
    const Canvas* canvas = Canvas::Of(step.Thing->GetObject());
    if (!canvas || !canvas->DrawnBy()) return;
    const Camera& camera = *canvas->DrawnBy();
    if (step.Clip) {
        glEnable(GL_SCISSOR_TEST);
        glScissor(GLint(step.Clip->Min.x), GLint(step.Clip->Min.y), GLint(step.Clip->Size.x), GLint(step.Clip->Size.y));
    }
    if (auto* model = dynamic_cast<MeshRenderer*>(step.Thing.Get()))
        DrawOnCanvas(*model, camera, toClip);
    else
        DrawFlatOnCanvas(*step.Thing, camera);
    glDisable(GL_SCISSOR_TEST);
}

void DrawInterface(const Target& screen) {
    std::span<const CanvasDrawing* const> canvases = UpdateDrawLists();
    if (canvases.empty()) return;
    static const Program& program = *new Program("interface", SheetShader(false).Vertex, SheetShader(false).Fragment);
    static const GLint toClip = program.Place("toClip");
    static auto& buffers = *new std::map<const CanvasDrawing*, SheetVertices>;
    std::erase_if(buffers, [&](const auto& entry) { return std::ranges::find(canvases, entry.first) == canvases.end(); });

    glBindFramebuffer(GL_FRAMEBUFFER, screen.Framebuffer());
    glViewport(0, 0, screen.Width(), screen.Height());
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    BindSheets(program);
    for (const CanvasDrawing* canvas : canvases) {
        SheetVertices& buffer = buffers[canvas];
        buffer.Send(canvas->Vertices, canvas->Changed);
        glUniformMatrix4fv(toClip, 1, GL_FALSE, canvas->ToScreen.Columns.data());
        for (const DrawStep& step : canvas->Steps) {
            if (step.Thing) {
                DrawThing(step, canvas->ToScreen);
                program.Use();
            }
            if (step.Count == 0) continue;
            if (step.Image) {
                if (!step.Image->Drawn) continue; // no camera has drawn it yet
                glActiveTexture(GL_TEXTURE3);
                glBindTexture(GL_TEXTURE_2D, step.Image->Drawn->Picture.Picture());
                glActiveTexture(GL_TEXTURE0);
            }
            glUniform1i(program.Place("pictures"), step.Image ? 3 : 1);
            buffer.Draw(step.First, step.Count);
        }
    }
}

} // namespace Vantor::Platform
