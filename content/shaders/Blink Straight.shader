# Closing eyes, over the whole screen.
shader "Blink Straight" program=blink
  number _LocalTime -0.3
  number _Smoothness 7.8
  number _Curvature 0
