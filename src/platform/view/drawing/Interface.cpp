/*
 * Draws the canvases over the finished world, straight into the screen's resolved picture.
 * DrawInterface takes the drawings from UpdateDrawLists, sends each one's vertices to a buffer
 * that it keeps between frames, and then goes through the steps in order. The material and the
 * content of a step decide which program and texture unit draw its range of vertices. Depth
 * testing is off, so the order of steps alone decides what covers what. Models and blurs interrupt
 * this sequence with drawing of their own, so program, matrix and unit are set anew for each step.
 */
#include "platform/view/drawing/Interface.h"

#include "platform/ui/Canvas.h"
#include "platform/ui/DrawList.h"
#include "platform/view/Renderers.h"
#include "platform/view/drawing/Blur.h"
#include "platform/view/drawing/Flats.h"
#include "platform/view/drawing/Shaders.h"
#include "platform/view/drawing/Sheets.h"
#include "platform/view/drawing/World.h"

#include <algorithm>
#include <map>
#include <vector>

namespace Vantor::Platform {

namespace {

const PropertyId BlurId = PropertyOf("blur"), DistrictColors = PropertyOf("_DistrictColors"), KindColors = PropertyOf("_MapObjectColors"),
                 DistrictLimit = PropertyOf("_DistrictCountLimit"), KindLimit = PropertyOf("_ObjectKindCountLimit"),
                 WaveDistrict = PropertyOf("_CircleDistrictMaskIndex"), WaveCenter = PropertyOf("_CircleCenterPosition"),
                 WaveColor = PropertyOf("_CircleDistrictColor"), WaveRadius = PropertyOf("_CircleRadius");

// Unit 0 is left out: Bind makes it active again, so that later texture calls don't replace what
// these units hold.
constexpr GLint PicturesUnit = 1, GlyphsUnit = 2, ImageUnit = 3;

// Text must stay the first field, because the initializers of the other two ask it for their
// uniforms.
struct SheetProgram {
    Program Text;
    GLint Pictures = Text.Place("pictures"), ToClip = Text.Place("toClip");

    explicit SheetProgram(const ShaderText& text) : Text("interface", text.Vertex, text.Fragment) {
        // glUniform acts on the program in use. The program then keeps the value, so once is
        // enough for the glyphs.
        Text.Use();
        glUniform1i(Text.Place("glyphs"), GlyphsUnit);
    }
};

const SheetProgram& ProgramFor(SheetLook look) {
    // The first call builds the programs for all looks, in the order of the enum, so that a look's
    // value is its index. It needs a current GL context.
    static const std::vector<SheetProgram>& programs = *new std::vector<SheetProgram>([] {
        std::vector<SheetProgram> made;
        for (int each = 0; each < SheetLooks; ++each) made.emplace_back(SheetShader(SheetLook(each)));
        return made;
    }());
    return programs[size_t(look)];
}

SheetLook LookOf(const Material* material) {
    if (!material) return SheetLook::Plain;
    // Blur goes first: a material with this property blurs, whatever its family.
    if (material->Has(BlurId)) return SheetLook::Blur;
    return material->Family == "Map" ? SheetLook::Map : material->Family == "Interface" ? SheetLook::Highlight : SheetLook::Plain;
}

void Bind(GLuint texture) {
    glActiveTexture(GL_TEXTURE0 + ImageUnit);
    glBindTexture(GL_TEXTURE_2D, texture);
    glActiveTexture(GL_TEXTURE0);
}

// The program must already be in use. A color takes four floats, and at most 16 colors are sent:
// 40 floats give 10 colors, 100 floats give 16. An empty array leaves the program's earlier colors
// in place.
void SetMapValues(const Program& program, const Material& material) {
    auto setColors = [&](const char* name, PropertyId id) {
        std::span<const float> colors = ShaderGlobals::Array(id);
        if (!colors.empty()) glUniform4fv(program.Place(name), GLsizei(std::min<size_t>(16, colors.size() / 4)), colors.data());
    };
    setColors("districts", DistrictColors);
    setColors("kinds", KindColors);
    // Without the property the limit is 16; a 0 becomes 1, and a 20 becomes 16.
    auto limit = [&](PropertyId id) { return material.Has(id) ? std::clamp(material.Float(id), 1.0f, 16.0f) : 16; };
    glUniform4f(program.Place("limits"), limit(DistrictLimit), limit(KindLimit), material.Float(WaveDistrict), material.Float(WaveRadius));
    Vector3 center = material.Vector(WaveCenter);
    Color fill = material.GetColor(WaveColor);
    glUniform4f(program.Place("center"), center.x, center.y, center.z, 0);
    glUniform4f(program.Place("fill"), fill.r, fill.g, fill.b, fill.a);
}

void BeginCanvases(const Target& screen) {
    glBindFramebuffer(GL_FRAMEBUFFER, screen.Framebuffer());
    glViewport(0, 0, screen.Width(), screen.Height());
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // Alpha has its own factors so that an opaque picture stays opaque: half-transparent over
    // opaque gives 0.5 + 1 * 0.5 = 1, where GL_SRC_ALPHA would give 0.75.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// A model, sprite or effect that stands between the images.
void DrawThing(const DrawStep& step, const Matrix4& toClip) {
    const Canvas* canvas = Canvas::Of(step.Thing->GetObject());
    if (!canvas || !canvas->DrawnBy()) return;
    const Camera& camera = *canvas->DrawnBy();
    if (step.Clip) {
        // The scissor counts in pixels of the framebuffer from its lower left corner, and the
        // casts drop fractions. It has to be off again afterwards, or it would also cut the
        // following steps.
        glEnable(GL_SCISSOR_TEST);
        glScissor(GLint(step.Clip->Min.x), GLint(step.Clip->Min.y), GLint(step.Clip->Size.x), GLint(step.Clip->Size.y));
    }
    if (auto* model = dynamic_cast<MeshRenderer*>(step.Thing.Get()))
        DrawOnCanvas(*model, camera, toClip);
    else
        DrawFlatOnCanvas(*step.Thing, camera);
    glDisable(GL_SCISSOR_TEST);
}

} // namespace

bool IsForCanvases(const Camera& camera) {
    return std::ranges::any_of(Canvas::Active(), [&](const Canvas* canvas) { return canvas->DrawnBy().Get() == &camera; });
}

void DrawInterface(const Target& screen) {
    std::span<const CanvasDrawing* const> canvases = UpdateDrawLists();
    static auto& buffers = *new std::map<const CanvasDrawing*, SheetVertices>;
    // Comes before the return below, so that the entry of the last canvas goes too. The keys are
    // only compared, as their canvases may no longer exist.
    std::erase_if(buffers, [&](const auto& entry) { return std::ranges::find(canvases, entry.first) == canvases.end(); });
    if (canvases.empty()) return;
    BeginCanvases(screen);
    BindSheets();

    for (const CanvasDrawing* canvas : canvases) {
        SheetVertices& buffer = buffers[canvas];
        buffer.Send(canvas->Vertices, canvas->Changed);
        auto use = [&](SheetLook look, GLint unit) -> const Program& {
            const SheetProgram& program = ProgramFor(look);
            program.Text.Use();
            glUniform1i(program.Pictures, unit);
            glUniformMatrix4fv(program.ToClip, 1, GL_FALSE, canvas->ToScreen.Columns.data());
            return program.Text;
        };
        for (const DrawStep& step : canvas->Steps) {
            SheetLook look = LookOf(step.Look);
            if (step.Thing) {
                use(SheetLook::Plain, PicturesUnit);
                DrawThing(step, canvas->ToScreen);
            } else if (look == SheetLook::Blur) {
                // Scales the blur from canvas units to pixels: on a screen with twice
                // Canvas::Height pixels, 8 becomes 16. The copy is requested only now, when the
                // earlier steps are already in the picture.
                GLuint soft = BlurredCopy(screen, step.Look->Float(BlurId) * float(screen.Height()) / Canvas::Height);
                // Returns to the screen's framebuffer, viewport and blending before the blurred
                // shape is drawn.
                BeginCanvases(screen);
                Bind(soft);
                const Program& program = use(look, ImageUnit);
                glUniform2f(program.Place("screen"), float(screen.Width()), float(screen.Height()));
            } else {
                if (step.Image && !step.Image->Drawn) continue; // no camera has drawn it yet
                if (step.Image) Bind(step.Image->Drawn->Picture.Picture());
                const Program& program = use(look, step.Image ? ImageUnit : PicturesUnit);
                if (look == SheetLook::Map) SetMapValues(program, *step.Look);
            }
            if (step.Count > 0) buffer.Draw(step.First, step.Count);
        }
    }
}

} // namespace Vantor::Platform
