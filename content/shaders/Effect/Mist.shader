shader Effect/Mist program=effect blending=mix
