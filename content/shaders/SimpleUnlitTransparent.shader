shader SimpleUnlitTransparent program=effect blending=mix
