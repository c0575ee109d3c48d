shader Overlay/SeeThrough program=surface blending=mix
