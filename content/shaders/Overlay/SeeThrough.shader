shader Overlay/SeeThrough program=surface blending=mix
  number _Alpha 0.35
