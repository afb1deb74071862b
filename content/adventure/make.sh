#!/bin/sh
# Makes the pictures that stories show from pictures of the game itself; needs ffmpeg. Run it in the checkout after
#     GALLERY=story-pictures ctest --test-dir build/test -R gallery
set -e
colors="split[a][b];[a]palettegen[p];[b][p]paletteuse=dither=none"

for picture in Bg_Street Still_Harbour; do
    ffmpeg -y -loglevel error -i build/gallery/story-pictures-${picture#*_}.png -vf "$colors" content/adventure/$picture.png
done
