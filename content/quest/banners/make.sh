#!/bin/sh
# Makes the banners of the story's menu from pictures of the game itself; needs ffmpeg. Run it in the checkout after
#     GALLERY=story-banners ctest --test-dir build/test -R gallery
set -e
to=content/quest/banners/Quest_Banner
colors="split[a][b];[a]palettegen[p];[b][p]paletteuse=dither=none"

for picture in build/gallery/story-banners-P??_*.png; do
    name=${picture#build/gallery/story-banners-}
    ffmpeg -y -loglevel error -i "$picture" -vf "scale=800:450,$colors" "${to}_$name"
done
# What is yet to come.
ffmpeg -y -loglevel error -i ${to}_P01_on.png -vf "boxblur=14:2,eq=brightness=-0.15:saturation=0.3,$colors" \
    ${to}_P00_Lock.png
