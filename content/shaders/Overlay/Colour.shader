shader Overlay/Colour program=overlay blending=mix
