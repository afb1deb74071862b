#!/bin/sh
# Makes the banners of the story's menu from the pictures of the exhibit "story-banners"; needs ImageMagick.
# Run it in this folder, after a change to the motifs there and `GALLERY=story-banners ctest --test-dir
# build/test -R gallery`.
for shot in ../../../build/gallery/story-banners-P??_*.png; do
    case $shot in *-phone.png) continue ;; esac
    name=${shot##*story-banners-}
    convert "$shot" -resize 800x450 -colors 255 "PNG8:Quest_Banner_$name"
done
convert Quest_Banner_P01_on.png -blur 0x12 -modulate 45,30 -colors 64 PNG8:Quest_Banner_P00_Lock.png
