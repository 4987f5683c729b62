#include "foundation/scene/screen_grabber.h"

#include "engine/render/graphics.h"

namespace Toolbox::CameraTools::ScreenGrabber {

namespace {

Ref<Engine::RenderTexture> Draw(const Picture& like, const Cameras& cameras) {
    const auto target = Make<Engine::RenderTexture>("grabbed", like.Width, like.Height);
    for (Camera* camera : cameras) Engine::Graphics::Current().Render(*camera, *target);
    return target;
}

}    // namespace

void Grab(Picture& texture, const Cameras& cameras) {
    Engine::Graphics::Current().Read(*Draw(texture, cameras), texture);
}

void GrabWithBlur(Picture& texture, float strength, int iterations, const Cameras& cameras) {
    Engine::Graphics& graphics = Engine::Graphics::Current();
    const auto upwards = Make<Material>("Custom/SH_VerticalBlur"),
               sideways = Make<Material>("Custom/SH_HorisontalBlur");
    upwards->SetFloat("_Blur", strength);
    sideways->SetFloat("_Blur", strength);

    const auto drawn = Draw(texture, cameras);
    const auto other = Make<Engine::RenderTexture>("blurred", texture.Width, texture.Height, false);
    for (int i = 0; i < iterations; ++i) {
        graphics.Copy(*drawn, other.Get(), upwards);
        graphics.Copy(*other, drawn.Get(), sideways);
    }
    graphics.Read(*drawn, texture);
}

Ref<Picture> Grab(int width, int height, const Cameras& cameras) {
    const auto texture = Make<Picture>("grabbed", width, height);
    Grab(*texture, cameras);
    return texture;
}

Ref<Picture> GrabWithBlur(int width, int height, float strength, int iterations, const Cameras& cameras) {
    const auto texture = Make<Picture>("grabbed", width, height);
    GrabWithBlur(*texture, strength, iterations, cameras);
    return texture;
}

}    // namespace Toolbox::CameraTools::ScreenGrabber
